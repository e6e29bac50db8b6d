import { trKeys } from '@/i18n';
import { ScreenTheme, ScreenWrapper, withScreenStyle } from '@/ui/screen';
import { SelectStoreListContainer, type SelectStoreListProps } from './SelectStoreListContainer';

const Screen = (props: SelectStoreListProps) => (
  <ScreenWrapper>
    <SelectStoreListContainer {...props} />
  </ScreenWrapper>
);

export const SelectStoreListScreen = withScreenStyle(Screen, {
  theme: ScreenTheme.light,
  headerTitleScreen: trKeys.ProductDisplay.SELECT_YOUR_STORE,
});
