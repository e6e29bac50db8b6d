import { VellDTO } from '@/commerce/vellDto';
import { formatCurrencyValue } from '@/core/money';
import { type Texts, trKeys } from '@/i18n';
import type { Line } from '../model/records';
import { isGiftCard } from '../model/texts';
import type { ConditionalList, LabelledAction } from '../parts/conditionalList';
import type { LineTestIds, ShownLine } from './purchasePage';

const { Bag, GIFT_CARD, Order } = trKeys;

type LineOptions = {
  key: string;
  /** The currency of the purchase, for prices that the back end has not formatted. */
  currency?: string;
  /** The product number, which only receipts show. */
  code?: string;
  links?: ConditionalList<LabelledAction>;
  ids?: LineTestIds;
};

function getLineName(tr: Texts, { freeGift, product, styleName }: Line) {
  if (styleName === VellDTO.GiftCardType.PGC) return tr.string(GIFT_CARD.PHYSICAL_GIFT_CARD);
  if (styleName === VellDTO.GiftCardType.EGC) return tr.string(GIFT_CARD.ELECTRONIC_GIFT_CARD);
  const name = styleName || product?.name || '';
  return freeGift && name ? tr.string(Order.FREE_GIFT, { styleName: name }) : name;
}

/** Returns the texts and links that a purchase page shows for an order line. Missing values are left out. */
export function toShownLine(
  tr: Texts,
  line: Line,
  { key, currency, code, links = [], ids = {} }: LineOptions,
): ShownLine {
  const { freeGift, imageUrl, priceFormattedValue, priceValue, quantity, skuColor, skuSize } = line;
  const name = getLineName(tr, line);
  const price = priceFormattedValue || (priceValue && formatCurrencyValue(priceValue, currency));
  const hasChoices = !freeGift && !isGiftCard(line);
  const createLabelledText = (label: keyof typeof Order, value: string | number | undefined, id?: string) =>
    Boolean(value) && { text: `${tr.string(Order[label])}${value}`, id };
  return {
    key,
    product: line,
    hasPicture: imageUrl !== undefined && imageUrl !== '',
    name: name !== '' && { text: name, id: ids.name },
    price: Boolean(price) && { text: String(price), id: ids.price },
    details: [createLabelledText('ID', code, ids.code), hasChoices && createLabelledText('COLOR', skuColor, ids.color)],
    sizes: [
      hasChoices && createLabelledText('SIZE', skuSize, ids.size),
      !freeGift && createLabelledText('QUANTITY', quantity, ids.quantity),
    ],
    note: isGiftCard(line) && { text: tr.string(Bag.NOT_ELIGIBLE_FOR_RETURN_PROMOTION), id: ids.note },
    links: freeGift ? [] : links,
    ids,
  };
}
