import type { AppliedPromotion, Cart, CartEntry, CartProduct, Promotion, Purchase } from '../../src/records/cart.ts';
import { baseStore } from '../baseStores/baseStores.ts';
import { priceOf, type Variant } from '../catalogue/catalogue.ts';
import { imagesOf } from '../catalogue/images.ts';
import { type Offer, offers, promotionOf, titleOf } from '../catalogue/offers.ts';
import { commonProductFields, priceRecord, purchaseConditions, stockRecord } from '../catalogue/records.ts';
import { findExampleItem } from '../catalogue/styles.ts';
import type { CountryCode } from '../countries.ts';
import type { Shop } from '../http/call.ts';
import { translate } from '../languages/languages.ts';
import { coinsOf } from '../loyalty/coins.ts';
import type { Member } from '../members/members.ts';
import { salesTaxOf } from '../members/regions.ts';
import { moneyRecord } from '../money.ts';
import { findStore } from '../stores/stores.ts';
import { type Bag, type BagLine, isEGiftCard, isGiftCard } from './bags.ts';
import { availableDeliveryModes, calculateDelivery, deliveryModeOf, pickupMode } from './delivery.ts';
import { type AppliedOffer, priceBag, type Quote } from './pricing.ts';

/** The shop itself adds the free gift and the gift wrap to the bag, with these entry numbers. */
export const giftEntryNumber = 990;
export const wrapEntryNumber = 995;

const wrapPrice = (country: CountryCode): number => baseStore(country).giftWrapPrice * 100;

const freeTote = findExampleItem('tote')?.variants[0];

const getTaxRate = ({ address }: Bag, { storeId }: BagLine): number =>
  salesTaxOf(storeId ? findStore(storeId)?.address.region : address?.region);

/**
 * True if the voucher costs no coins, or if the member still has enough coins for it. Another order may have used them
 * up.
 */
const hasEnoughCoins = (member: Member | undefined, { coins = 0 }: Offer): boolean =>
  !coins || coins <= coinsOf(member);

const offersFor = ({ vouchers, member }: Bag): Offer[] =>
  offers.filter(
    (offer) =>
      (vouchers.includes(offer) && hasEnoughCoins(member, offer)) ||
      (!offer.voucher &&
        (offer.forLoyaltyMembers === undefined || offer.forLoyaltyMembers === !!member?.profile.loyaltyCustomer)),
  );

export function calculateQuote(bag: Bag, { giftCards }: Shop): Quote {
  const { country, lines, giftCard, wrapped } = bag;
  return priceBag({
    country,
    lines: lines.map((line) => ({
      unit: priceOf(line.variant, country).now,
      quantity: line.quantity,
      garment: line.variant.item.style.line.garment,
      isExempt: isGiftCard(line),
      tax: getTaxRate(bag, line),
    })),
    offers: offersFor(bag),
    delivery: calculateDelivery(bag),
    wrap: wrapped && lines.length ? wrapPrice(country) : 0,
    giftCard: giftCards.get(giftCard ?? '')?.balance,
  });
}

/** The country decides the currency of the prices, and the language decides the texts. */
type ShopperLocale = Pick<Bag, 'country' | 'language'>;

export function cartProduct(
  shop: Shop,
  variant: Variant,
  { country, language }: ShopperLocale,
  potential: Promotion[] = [],
): CartProduct {
  const { item, size, code } = variant;
  const { line, name } = item.style;
  const groups = { PHYSICAL_GIFTCARD: 'PhysicalGiftCard', ELECTRONIC_GIFTCARD: 'vellgiftcards' };
  return {
    ...commonProductFields(item, country, language),
    ...purchaseConditions(shop, item),
    code,
    baseProduct: item.code,
    sku: variant.upc,
    altText: `${name}, ${item.colour.name}`,
    price: priceRecord(variant, country, language),
    pdpGroupId: line.giftCard ? groups[line.giftCard] : item.style.code,
    stock: stockRecord(shop, variant),
    images: imagesOf(shop.origin, item, 'Cart_Mobile'),
    swatches: [{ code: item.code, colorName: item.colour.name }],
    swatchAvailabilities: item.style.items.map((styleItem) => ({ code: styleItem.code })),
    baseOptions: [{ variantType: 'PC9Product', selected: { code: item.code, displaySizeDescription: size.label } }],
    potentialPromotions: potential,
  };
}

function giftWrapProduct(shop: Shop, locale: ShopperLocale): CartProduct | undefined {
  const amount = moneyRecord(wrapPrice(locale.country), locale.country, locale.language);
  return (
    freeTote && {
      ...cartProduct(shop, freeTote, locale),
      code: 'GIFTWRAP',
      baseProduct: 'GIFTWRAP',
      sku: 'GIFTWRAP',
      name: 'Gift Wrap Tote Bag',
      pdpGroupId: 'GIFTWRAP',
      price: { ...amount, regularPrice: amount.value, regularPriceFormattedValue: amount.formattedValue },
      baseOptions: [],
    }
  );
}

function entriesOf(bag: Bag, shop: Shop, { lines, applied, potential }: Quote): CartEntry[] {
  const { country, language } = bag;
  const mode = availableDeliveryModes(bag, shop).find(({ code }) => code === deliveryModeOf(bag)?.code);
  const amount = (cents: number) => moneyRecord(cents, country, language);
  const common = { fulfilled: true, freeGift: false };
  const modeRecord = mode && { code: mode.code, name: mode.name, estimatedDeliveryDate: mode.estimatedDeliveryDate };

  const entries: CartEntry[] = bag.lines.map((line, i) => {
    const { total = 0, productDiscount = 0, orderDiscount = 0 } = lines[i] ?? {};
    const { garment } = line.variant.item.style.line;
    const store = findStore(line.storeId);
    const potentialOffers = potential.filter(({ offer }) => offer.garment === garment);
    return {
      ...common,
      entryNumber: i,
      lineNumber: i + 1,
      quantity: line.quantity,
      product: cartProduct(
        shop,
        line.variant,
        bag,
        potentialOffers.map(({ offer }) => promotionOf(offer, country, language)),
      ),
      basePrice: amount(total / line.quantity),
      totalPrice: amount(total),
      productDiscount: amount(productDiscount),
      orderDiscountShare: orderDiscount / 100,
      deliveryMode: line.storeId ? pickupMode : isEGiftCard(line) ? undefined : modeRecord,
      deliveryPointOfService: store,
      egiftCardExtraInfo: line.eGift,
      // The gift message belongs to the entry of the gift wrap. Without gift wrap, it belongs to the first entry.
      ...(i === 0 && !bag.wrapped && bag.message && { extraInfo: bag.message }),
    };
  });

  const add = (entryNumber: number, product: CartProduct, cost: number, more: Partial<CartEntry>) =>
    entries.push({
      ...common,
      entryNumber,
      lineNumber: entries.length + 1,
      quantity: 1,
      product,
      basePrice: amount(cost),
      totalPrice: amount(cost),
      productDiscount: amount(0),
      orderDiscountShare: 0,
      deliveryMode: modeRecord,
      ...more,
    });
  if (freeTote && applied.some(({ offer }) => offer.kind === 'gift')) {
    add(giftEntryNumber, cartProduct(shop, freeTote, bag), 0, { fulfilled: !bag.declinesGift, freeGift: true });
  }
  const wrap = bag.wrapped && entries.length && giftWrapProduct(shop, bag);
  if (wrap) add(wrapEntryNumber, wrap, wrapPrice(country), { extraInfo: bag.message ?? {} });
  return entries;
}

const appliedPromotionRecord = (bag: Bag, { offer, byLine }: AppliedOffer): AppliedPromotion => ({
  promotion: promotionOf(offer, bag.country, bag.language),
  description: titleOf(offer, bag.country, bag.language),
  voucherCodes: offer.voucher ? [offer.voucher] : [],
  consumedEntries: bag.lines.flatMap(({ quantity, variant }, i) => {
    const off = byLine[i] ?? 0;
    const unit = priceOf(variant, bag.country).now;
    return off ? [{ orderEntryNumber: i, quantity, adjustedUnitPrice: (unit - off / quantity) / 100 }] : [];
  }),
});

const hasOnlyEGiftCards = ({ lines }: Bag): boolean => lines.length > 0 && lines.every(isEGiftCard);

export function purchaseRecord(bag: Bag, shop: Shop, quoted: Quote): Purchase {
  const { country, language, site } = bag;
  const amount = (cents: number) => moneyRecord(cents, country, language);
  const entries = entriesOf(bag, shop, quoted);
  const isFor = (...kinds: Offer['kind'][]) => quoted.applied.filter(({ offer }) => kinds.includes(offer.kind));
  const discounts = quoted.productDiscounts + quoted.orderDiscounts;
  const mode = availableDeliveryModes(bag, shop, quoted.delivery).find(
    ({ code }) => code === deliveryModeOf(bag)?.code,
  );
  // Gift wrap does not count as an item. A declined gift counts in `totalItems`, but not in `totalUnitCount`.
  const items = entries.filter(({ entryNumber }) => entryNumber !== wrapEntryNumber);
  const unitsOf = (counted: CartEntry[]) => counted.reduce((total, { quantity }) => total + quantity, 0);
  const units = unitsOf(items.filter(({ fulfilled }) => fulfilled));
  const total = amount(quoted.total);
  return {
    code: bag.orderNumber,
    guid: bag.guid,
    allocatedOrderNumber: bag.orderNumber,
    entries,
    totalItems: unitsOf(items),
    totalUnitCount: units,
    subTotal: amount(quoted.subTotal),
    productDiscounts: amount(quoted.productDiscounts),
    orderDiscounts: amount(quoted.orderDiscounts),
    totalDiscounts: amount(discounts),
    subTotalWithDiscounts: amount(quoted.subTotal - discounts),
    deliveryCost: mode && amount(quoted.delivery),
    totalTax: amount(quoted.tax),
    totalPrice: amount(quoted.total - quoted.tax),
    totalPriceWithTax: total,
    ...(bag.giftCard && {
      totalPriceWithTaxMinusGiftCard: amount(quoted.toPay),
      additionalPaymentInfos: [
        {
          number: bag.giftCard.slice(-4),
          maskedNumber: `************${bag.giftCard.slice(-4)}`,
          appliedAmount: amount(quoted.paidByGiftCard),
        },
      ],
    }),
    appliedVouchers: quoted.applied
      .filter(({ offer }) => offer.voucher)
      .map(({ offer: { code, voucher = '', coins }, amount: off }) => ({
        // India's app needs this id to remove the voucher.
        ...(country === 'IN' && { coupon_item_id: code }),
        code: voucher,
        voucherCode: voucher,
        promoCouponCode: voucher,
        voucherType: coins ? 'LOYALTY' : 'PROMOTION',
        appliedValue: amount(off),
      })),
    appliedOrderPromotions: isFor('order', 'shipping', 'gift').map((applied) => appliedPromotionRecord(bag, applied)),
    appliedProductPromotions: isFor('product').map((applied) => appliedPromotionRecord(bag, applied)),
    deliveryAddress: bag.address,
    deliveryMode: mode,
    paymentInfo: bag.payment,
    pickupInfo: bag.pickup,
    deliveryOrderGroups: entries.length
      ? [{ entries, quantity: units, totalPriceWithTax: { ...total, product_total: quoted.subTotal / 100 } }]
      : [],
    ...(hasOnlyEGiftCards(bag) && { hasGiftCardEntries: 'EGIFTCARD_ONLY' }),
    hasGiftWrapEntry: entries.some(({ entryNumber }) => entryNumber === wrapEntryNumber),
    store: `vell${country}BaseStore`,
    site,
    calculated: true,
  };
}

export function cartRecord(bag: Bag, shop: Shop): Cart {
  const quoted = calculateQuote(bag, shop);
  const potentialPromotions = (kinds: Offer['kind'][]) =>
    quoted.potential
      .filter(({ offer }) => kinds.includes(offer.kind) && !offer.voucher)
      .map(({ offer, missing }) => {
        const condition = offer.minimumQuantity
          ? translate('Add # more: ', bag.language, String(missing))
          : translate('Spend # more: ', bag.language, moneyRecord(missing, bag.country, bag.language).formattedValue);
        const promotion = promotionOf(offer, bag.country, bag.language);
        return { promotion, description: condition + promotion.title };
      });
  return {
    ...purchaseRecord(bag, shop, quoted),
    potentialOrderPromotions: potentialPromotions(['order', 'shipping']),
    potentialProductPromotions: potentialPromotions(['product']),
  };
}
