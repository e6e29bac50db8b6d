import { trKeys } from '@/i18n';
import { ScreenTheme, ScreenWrapper, withScreenStyle } from '@/ui/screen';
import { StoreDetailsContainer, type StoreDetailsProps } from './StoreDetailsContainer';

const Screen = (props: StoreDetailsProps) => (
  <ScreenWrapper>
    <StoreDetailsContainer {...props} />
  </ScreenWrapper>
);

export const StoreDetailsScreen = withScreenStyle(Screen, {
  theme: ScreenTheme.light,
  headerTitleScreen: trKeys.StoreDetails.STORE_DETAILS,
});
