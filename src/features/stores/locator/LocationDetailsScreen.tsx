import { trKeys } from '@/i18n';
import { ScreenTheme, withScreenStyle, withScreenWrapper } from '@/ui/screen';
import { LocationDetailsContainer } from './LocationDetailsContainer';

export const LocationDetailsScreen = withScreenStyle(withScreenWrapper(LocationDetailsContainer), {
  theme: ScreenTheme.light,
  headerTitleScreen: trKeys.LocationDetails.LOCATION_DETAILS,
  dismissAllModals: false,
});
