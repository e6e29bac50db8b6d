import { View } from '@/platform/ui';
import { automation, format } from '@/ui/automation';
import { ButtonType, ProductDisplayCheckoutButton } from '@/ui/products';
import { FavoritesStyles } from '../styles';

type Props = { itemIndex?: number; isCounting: boolean; showBottomSheet: () => unknown };

/** A favourite that was saved without a size. Its button opens a sheet that asks for the size. */
export const FavoritePC9Item = ({ itemIndex = 0, isCounting, showBottomSheet }: Props) => (
  <View
    style={FavoritesStyles.addToBagPC9}
    testID={format(automation.id.FavoritesScreen.FavoriteItem, { index: itemIndex })}
  >
    <ProductDisplayCheckoutButton
      buttonType={ButtonType.DEFAULT}
      loading={isCounting}
      addToCart={showBottomSheet}
      style={FavoritesStyles.addToBagBtnStyle}
    />
  </View>
);
