import { trKeys } from '@/i18n';
import { ScreenTheme, withScreenStyle, withScreenWrapper } from '@/ui/screen';
import { StoreDetailsContainer } from './StoreDetailsContainer';

export const StoreDetailsScreen = withScreenStyle(withScreenWrapper(StoreDetailsContainer), {
  theme: ScreenTheme.light,
  headerTitleScreen: trKeys.StoreDetails.STORE_DETAILS,
});
