import { trKeys } from '@/i18n';
import { ScreenTheme, withScreenStyle, withScreenWrapper } from '@/ui/screen';
import { SelectStoreListContainer } from './SelectStoreListContainer';

export const SelectStoreListScreen = withScreenStyle(withScreenWrapper(SelectStoreListContainer), {
  theme: ScreenTheme.light,
  headerTitleScreen: trKeys.ProductDisplay.SELECT_YOUR_STORE,
});
