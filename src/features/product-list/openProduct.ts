import { ELECTRONIC_GIFTCARD_TYPE, PHYSICAL_GIFT_CARD_TYPE } from '@/commerce/entries';
import { ignore } from '@/core/ignore';
import { navPush, navShowModal } from '@/core/navigation';
import type { Props } from '@/platform/navigation';
import type { TileProduct } from './model/tile';

const giftCardScreens: Readonly<Record<string, string>> = {
  [PHYSICAL_GIFT_CARD_TYPE]: 'PhysicalGiftCardsScreen',
  [ELECTRONIC_GIFTCARD_TYPE]: 'EGiftCardScreen',
};

/** Opens the product page. For a gift card, opens the screen for gift cards of its type instead. */
export function openProduct(componentId: string, { code, name, giftCardType }: TileProduct, passProps?: Props): void {
  const giftCardScreen = giftCardScreens[giftCardType ?? ''];
  if (giftCardScreen) navShowModal({ name: giftCardScreen }).catch(ignore);
  else if (code && name)
    navPush(componentId, {
      name: 'ProductDisplayScreen',
      passProps: { productId: code, headerTitle: name, ...passProps },
    }).catch(ignore);
}
