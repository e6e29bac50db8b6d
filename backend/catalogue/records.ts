import type {
  Product,
  ProductPrice,
  ProductTile,
  Stock,
  Swatch,
  SwatchData,
  VariantOption,
} from '../../src/records/product.ts';
import { day } from '../clock.ts';
import type { CountryCode } from '../countries.ts';
import type { Shop } from '../http/call.ts';
import { translate } from '../languages/languages.ts';
import { moneyRecord } from '../money.ts';
import { type Item, priceOf, type Variant } from './catalogue.ts';
import { categoriesOf } from './categories.ts';
import { filmOf, imagesOf, swatchAddress } from './images.ts';
import { offers } from './offers.ts';
import type { ProductLine } from './productLines.ts';
import { reservedQuantity, warehouse } from './reservedStock.ts';
import { styles } from './styles.ts';

const dateAfterDays = (shop: Shop, days: number): string =>
  new Date(shop.clock.now() + days * day).toISOString().slice(0, 10);

export function priceRecord(product: Item | Variant, country: CountryCode, language?: string): ProductPrice {
  const { regular, soft, hard, now } = priceOf(product, country);
  const formatted = (amount: number) => moneyRecord(amount, country, language).formattedValue;
  return {
    ...moneyRecord(now, country, language),
    regularPrice: regular / 100,
    regularPriceFormattedValue: formatted(regular),
    ...(soft && { softPrice: soft / 100, softPriceFormattedValue: formatted(soft) }),
    ...(hard && { hardPrice: hard / 100, hardPriceFormattedValue: formatted(hard) }),
  };
}

export function stockRecord(shop: Shop, variant: Variant): Stock {
  const reserved = reservedQuantity(variant.code, warehouse, shop);
  const stockLevel = Math.max(0, shop.catalogue.stockOnline(variant) - reserved);
  const coming = shop.catalogue.expectedStock(variant);
  return {
    stockLevel,
    stockLevelStatus: stockLevel > 4 ? 'inStock' : stockLevel || coming ? 'lowStock' : 'outOfStock',
    ...(coming && { asnQty: coming, asnDate: dateAfterDays(shop, 30) }),
  };
}

export const productPath = ({ code, style }: Item): string =>
  `/${style.name.toLowerCase().replace(/[^a-z]+/g, '-')}/p/${code}`;

const channelsOf = ({ style }: Item): string[] => {
  if (style.name.includes('Selvedge')) return ['MEMBER_EXCLUSIVE'];
  return style.name === 'Clementine Vintage Trucker Jacket' ? ['APP_EXCLUSIVE'] : ['WEB', 'APP'];
};

function badgeOf({ style }: Item): string | undefined {
  if (style.newness > 0.8) return 'New';
  return style.rating > 4.7 ? 'Best Seller' : undefined;
}

/** The title of the offer that reduces this item automatically. The app shows it as a badge on the product. */
const findPromotionTitle = ({ style }: Item): string | undefined =>
  offers.find(({ kind, voucher, garment }) => kind === 'product' && !voucher && garment === style.line.garment)?.title;

/** Badges are translated, but product names are the same in all languages. */
export function commonProductFields(item: Item, country: CountryCode, language?: string) {
  const { style, colour } = item;
  const [badge, promotion] = [badgeOf(item), findPromotionTitle(item)];
  return {
    code: item.code,
    baseProduct: style.code,
    name: style.name,
    colorName: colour.name,
    colorGroup: colour.group,
    department: style.line.department,
    itemType: style.line.itemType,
    url: productPath(item),
    price: priceRecord(item, country, language),
    merchantBadge: badge && translate(badge, language),
    promotionalBadge: promotion && translate(promotion, language),
    preOrder: style.saleState === 'preOrder',
    comingSoon: style.saleState === 'comingSoon',
    soldOutForever: style.saleState === 'soldOut',
    giftCardType: style.line.giftCard,
    channels: channelsOf(item),
    customizable: false,
  };
}

/** Whether, when and in which quantity the item can be bought. */
export const purchaseConditions = (shop: Shop, item: Item) => ({
  maxOrderQuantity: item.style.line.giftCard ? 5 : 6,
  purchasable: shop.catalogue.availableVariants(item).length > 0,
  preOrderShipDate: item.style.saleState === 'preOrder' ? dateAfterDays(shop, 30) : undefined,
  backOrder: item.style.saleState === 'backOrder',
});

const swatchesOf = ({ catalogue, origin }: Shop, { style, code }: Item): Swatch[] =>
  style.items.map((item) => ({
    code: item.code,
    colorName: item.colour.name,
    imageUrl: swatchAddress(origin, item),
    active: item.code === code,
    purchasable: catalogue.availableVariants(item).length > 0,
  }));

export function productTile(shop: Shop, item: Item, country: CountryCode, language?: string): ProductTile {
  const { origin } = shop;
  return {
    ...commonProductFields(item, country, language),
    preferredCategory: item.style.line.category,
    images: imagesOf(origin, item, 'Grid_Mobile').slice(0, 1),
    galleryList: { galleryImage: imagesOf(origin, item, 'Quickview_Desktop').slice(0, 2) },
    galleryImageList: { galleryImage: imagesOf(origin, item, 'Regular_Mobile') },
    swatches: swatchesOf(shop, item),
    variantOptions: item.style.items.map((styleItem) => ({
      code: styleItem.code,
      variantOptionQualifiers: [{ qualifier: 'swatch', value: swatchAddress(origin, styleItem) }],
    })),
  };
}

const variantOption = (shop: Shop, variant: Variant): VariantOption => ({
  code: variant.code,
  upc: variant.upc,
  displaySizeDescription: variant.size.label,
  stock: stockRecord(shop, variant),
});

const distinctValues = (values: (string | undefined)[]): string[] | undefined => {
  const uniqueValues = [...new Set(values)].filter((value) => value !== undefined);
  return uniqueValues.length ? uniqueValues : undefined;
};

const featureRecord = (code: string, name: string, ...values: string[]) => ({
  code,
  name,
  featureValues: values.map((value) => ({ value })),
});

const fitNames = ['Skin-tight', 'Slim', 'Straight', 'Relaxed', 'Loose'];

const careOf = ({ palette }: ProductLine): string =>
  palette === 'leather' ? 'Wipe clean with a damp cloth' : 'Machine wash cold, inside out';

/** In India, the law requires material and origin in a separate list, so the description leaves them out. */
function describeItem({ style, colour }: Item, isIndian: boolean): string {
  const { line, fit } = style;
  if (line.giftCard) return '<p>Always the right size. Good in every store and online, and it never expires.</p>';
  const wear = colour.faded ? 'Worn in from the first day.' : 'It gets better with every wear.';
  const care = `<li>${careOf(line)}</li>`;
  return (
    `<p>Our ${fit} cut in ${colour.name.toLowerCase()}: made to last, easy to mend. ${wear}</p>` +
    `<ul>${isIndian ? care : `<li>${line.material}</li>${care}<li>Imported</li>`}</ul>`
  );
}

/** A wider style of the same jeans, for shoppers who do not find their size. The app shows the link below the sizes. */
function roomierAlternative({ style }: Item): Pick<Product, 'crossSellProductUrl' | 'crossSellSizeGroup'> {
  if (style.line.category !== 'men_jeans' || style.width > 0.5) return {};
  const make = style.name.slice(style.fit.length);
  const other = styles.find(({ name }) => name === `Depot Loose${make}`)?.items[0];
  return other ? { crossSellProductUrl: productPath(other), crossSellSizeGroup: 'Big & Tall' } : {};
}

const imageFormats = ['Regular_Mobile', 'Thumb_Mobile', 'Cart_Mobile', 'Quickview_Desktop', 'Grid_Mobile'] as const;

export function productRecord(shop: Shop, item: Item, country: CountryCode, language?: string): Product {
  const { style, variants, sizeRun } = item;
  const { line } = style;
  const sizes = variants.map(({ size }) => size);
  const trousers = sizeRun.type === 'TWO_DIMENTIONAL';
  return {
    ...commonProductFields(item, country, language),
    description: describeItem(item, country === 'IN'),
    productType: { code: line.productType, name: line.itemType, productSizeType: sizeRun.type },
    sizeGuide: line.sizeGuide,
    ...purchaseConditions(shop, item),
    minOrderQuantity: 1,
    averageOverallRatings: style.rating,
    ...roomierAlternative(item),
    pdpCmsAppContentId1: line.category.endsWith('jackets') ? 'trucker-story' : undefined,
    vkcoBreadcrumbs: categoriesOf(item).map(({ id, name }) => ({ categoryCode: id, name })),
    variantOptions: variants.map((variant) => variantOption(shop, variant)),
    variantSize: trousers ? undefined : distinctValues(sizes.map(({ label }) => label)),
    variantWaist: distinctValues(sizes.map(({ waist }) => waist)),
    variantLength: distinctValues(sizes.map(({ length }) => length)),
    classifications: [
      {
        code: 'APPAREL',
        name: 'Apparel',
        features: [
          featureRecord('apparel.material', 'Materials', line.material, ...(line.giftCard ? [] : [careOf(line)])),
          featureRecord(
            'apparel.fit',
            'Fit & Sizing',
            fitNames[Math.round(style.width * 4)] ?? '',
            ...(line.giftCard || sizes.length === 1
              ? []
              : [`Model wears a size ${sizes[Math.floor(sizes.length / 3)]?.label}`]),
          ),
        ],
      },
    ],
    galleryImageList: {
      galleryImage: [
        ...imagesOf(shop.origin, item, ...imageFormats),
        ...(line.giftCard
          ? style.items.map((design) => ({ format: 'Swatch' as const, url: swatchAddress(shop.origin, design) }))
          : []),
      ],
      videos: ['trousers', 'jacket'].includes(line.garment) ? [filmOf(shop.origin, item)] : undefined,
    },
  };
}

export function swatchData(shop: Shop, item: Item): SwatchData {
  const { catalogue } = shop;
  return {
    swatches: swatchesOf(shop, item),
    swatchAvailabilities: [item, ...item.style.items.filter((other) => other !== item)].map((styleItem) => ({
      code: styleItem.code,
      variantsAvailability: catalogue.availableVariants(styleItem).map(({ code, size }) => ({
        code,
        waist: size.waist,
        length: size.length,
        size: size.waist ? undefined : size.label,
      })),
    })),
  };
}
