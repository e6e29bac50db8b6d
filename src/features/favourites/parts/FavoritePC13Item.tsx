import { useState } from 'react';
import { extractPC9FromPC13 } from '@/commerce/sizes';
import { navPush } from '@/core/navigation';
import { palette } from '@/design/theme';
import { isMerak } from '@/env';
import { trKeys, useTr } from '@/i18n';
import { ActivityIndicator, Text, View } from '@/platform/ui';
import { automation, format } from '@/ui/automation';
import { Touchable } from '@/ui/controls';
import { ButtonType, ProductDisplayCheckoutButton } from '@/ui/products';
import type { Favourite } from '../model/favourites';
import { FavoritesStyles as styles } from '../styles';
import { useBackInStockNotice } from '../useBackInStockNotice';

type Props = {
  itemIndex?: number;
  componentId: string;
  product: Favourite;
  hasRunOut: boolean;
  isCounting: boolean;
  /** The button stays busy until this resolves. */
  addToCart: () => Promise<unknown>;
};

const { FavoritesScreen, Recommendation } = automation.id;
const texts = trKeys.Favorites;

/**
 * A favourite that was saved with a size. It can be added to the bag directly. If it is out of stock, the member can
 * request a notification. While the bag contains an e-gift card, all favourites look like this, and the button only
 * explains why nothing can be added.
 */
export function FavoritePC13Item({ itemIndex = 0, componentId, product, hasRunOut, isCounting, addToCart }: Props) {
  const tr = useTr();
  const { code, name, baseOptions } = product;
  const { isNotified, isBusy, remind } = useBackInStockNotice(componentId, code, hasRunOut);
  const [isAdding, setIsAdding] = useState(false);
  const size = baseOptions?.[0]?.selected?.displaySizeDescription;

  async function add() {
    setIsAdding(true);
    await addToCart();
    setIsAdding(false);
  }
  const view = () => {
    const passProps = { ...product, productId: extractPC9FromPC13(code), headerTitle: name };
    navPush(componentId, { name: 'ProductDisplayScreen', passProps }).catch(() => {});
  };

  return (
    <View style={styles.PC13Container} testID={format(FavoritesScreen.FavoriteItem, { index: itemIndex })}>
      <View style={styles.productInfo}>
        <Text style={styles.cardText} testID={format(Recommendation.Size, { index: Math.max(0, itemIndex - 1) })}>
          {size}
        </Text>
        {hasRunOut && (
          <Text style={styles.cardError} testID={FavoritesScreen.FavoriteItemErrorMessage}>
            {tr.string(isNotified ? texts.WHEN_ITEM_BACK_IN_STOCK : texts.OUT_OF_STOCK)}
          </Text>
        )}
        {hasRunOut && !isNotified && (
          <View testID={FavoritesScreen.NotifyMe}>
            {isBusy && (
              <ActivityIndicator size="small" color={palette.activityIndicatorGrey} style={styles.activityIndicator} />
            )}
            <Touchable role="button" hitSlop={8} disabled={isBusy} style={styles.cardLink} onPress={remind}>
              <Text style={[styles.cardAction, isBusy && styles.cardActionHide]}>{tr.string(texts.NOTIFY_ME)}</Text>
            </Touchable>
          </View>
        )}
      </View>
      {isMerak && !size && (
        <View style={[styles.productInfo, styles.cardRow]}>
          <Text style={styles.cardError}>{tr.string(texts.SELECT_A_SIZE)}</Text>
          <Touchable role="link" hitSlop={8} style={styles.cardLink} onPress={view}>
            <Text style={styles.cardAction}>{tr.string(texts.VIEW)}</Text>
          </Touchable>
        </View>
      )}
      <View style={styles.addToBagPC13}>
        <ProductDisplayCheckoutButton
          buttonType={ButtonType.DEFAULT}
          loading={isAdding || isBusy || isCounting}
          disabled={hasRunOut}
          addToCart={add}
          style={styles.addToBagBtnStyle}
        />
      </View>
    </View>
  );
}
