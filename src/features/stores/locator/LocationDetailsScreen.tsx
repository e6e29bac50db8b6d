import { trKeys } from '@/i18n';
import type { ScreenProps } from '@/platform/navigation';
import { ScreenTheme, ScreenWrapper, withScreenStyle } from '@/ui/screen';
import { LocationDetailsContainer } from './LocationDetailsContainer';

type Props = ScreenProps & Parameters<typeof LocationDetailsContainer>[0];

const Screen = ({ item, distance }: Props) => (
  <ScreenWrapper>
    <LocationDetailsContainer item={item} distance={distance} />
  </ScreenWrapper>
);

export const LocationDetailsScreen = withScreenStyle(Screen, {
  theme: ScreenTheme.light,
  headerTitleScreen: trKeys.LocationDetails.LOCATION_DETAILS,
  dismissAllModals: false,
});
