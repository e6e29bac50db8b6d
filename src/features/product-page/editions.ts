import identity from 'lodash/identity';
import { extractPC9FromProductId } from '@/commerce/sizes';
import {
  afterPayEnabled,
  bopisEnabled,
  favoritesEnabled,
  pdpEnhancementsEnabled,
  productRecommendationsEnabled,
  reviewsV2Enabled,
} from '@/core/featureFlags';
import { appRegion, type EditionCode, getRegionData } from '@/env';
import { trKeys } from '@/i18n';
import { isGiftCard, isUnavailable, type PageProduct } from './model/product';
import { arrangeIndianSizes, asTheyCome } from './model/sizes';
import { fetchRecommendationsForBag, fetchRecommendationsInIndia, fetchSimilarStyles } from './page/recommendations';
import { Drawers, PlainDetails } from './parts/Details';
import { DetailsInFull } from './parts/DetailsInFull';
import { ElevatedPDP } from './parts/ElevatedPDP';
import { Gallery } from './parts/Gallery';
import { MySize } from './parts/MySize';
import { CrossSell, ShipDateNote, StoreNotes } from './parts/Notes';
import { PinCode } from './parts/PinCode';
import { PriceWithTax } from './parts/PriceWithTax';
import {
  ColourName,
  Colours,
  GoldLoopBadge,
  GoldLoopLabel,
  Instalments,
  Labels,
  ModelLine,
  Price,
  Title,
} from './parts/ProductInfo';
import { Quantity } from './parts/Quantity';
import { Recommended } from './parts/Recommended';
import { FitInfo, RecentReviews, ReviewSummary } from './parts/Reviews';
import { Share } from './parts/Share';
import { ShippingOptions } from './parts/ShippingOptions';
import { SizeGuideLink } from './parts/SizeGuideLink';
import { SizeSection } from './parts/SizeSection';
import type { Block, Section } from './parts/section';
import type { Rules } from './rules';

/** What a shop's product page consists of, and the rules that it sells by. */
type PageEdition = Rules & { blocks: Block[] };

const always = () => true;
const never = () => false;
const isWorn = (product: PageProduct) => !isGiftCard(product);
const isSold = (product: PageProduct) => !isUnavailable(product);
const withoutDrawers = () => !pdpEnhancementsEnabled();

const pictures: Block = {
  key: 'pictures',
  isEarly: true,
  look: 'wide',
  sections: [
    { key: 'gallery', Part: Gallery },
    { key: 'badge', Part: GoldLoopBadge },
  ],
};
const colours: Section[] = [
  { key: 'colour', Part: ColourName },
  { key: 'colours', Part: Colours },
  { key: 'title', Part: Title },
];
const model: Section = { key: 'model', Part: ModelLine, flag: pdpEnhancementsEnabled, isFor: isWorn };
const sizes: Block = {
  key: 'sizes',
  sections: [
    { key: 'sizes', Part: SizeSection },
    { key: 'storeNotes', Part: StoreNotes },
    { key: 'mySize', Part: MySize, isFor: isWorn },
    { key: 'crossSell', Part: CrossSell },
    { key: 'fit', Part: FitInfo, flag: reviewsV2Enabled, isFor: isWorn },
  ],
};
const quantity: Section = { key: 'quantity', Part: Quantity };
const details: Block = {
  key: 'details',
  sections: [
    { key: 'drawers', Part: Drawers, flag: pdpEnhancementsEnabled },
    { key: 'details', Part: PlainDetails, flag: withoutDrawers },
    { key: 'reviews', Part: ReviewSummary },
    { key: 'recentReviews', Part: RecentReviews, flag: reviewsV2Enabled },
  ],
};
const share: Section = { key: 'share', Part: Share };
const recommended: Section = { key: 'recommended', Part: Recommended, flag: productRecommendationsEnabled };

const story: Section = {
  key: 'story',
  Part: ElevatedPDP,
  isFor: ({ pdpCmsAppContentId1 }) => Boolean(pdpCmsAppContentId1),
};

const { SHIPPING_AND_RETURNS_ONE, SHIPPING_AND_RETURNS_TWO, SHIPPING_AND_RETURNS_THREE, SHIPPING_AND_RETURNS_FOUR } =
  trKeys.ProductDisplay;

const editions: Readonly<Record<EditionCode, PageEdition>> = {
  vka: {
    blocks: [
      pictures,
      {
        key: 'name',
        isEarly: true,
        look: 'close',
        sections: [
          model,
          ...colours,
          { key: 'price', Part: Price },
          { key: 'instalments', Part: Instalments, flag: afterPayEnabled },
          { key: 'labels', Part: Labels },
          { key: 'goldLoop', Part: GoldLoopLabel },
        ],
      },
      sizes,
      {
        key: 'shipping',
        look: 'ruled',
        isFor: isSold,
        sections: [
          quantity,
          { key: 'shipDate', Part: ShipDateNote },
          { key: 'shipping', Part: ShippingOptions, flag: bopisEnabled },
        ],
      },
      details,
      { key: 'more', look: 'wide', sections: [share, recommended, story] },
    ],
    limitPer: 'colour',
    keepsSize: false,
    codeFor: identity,
    ordersAhead: true,
    canPickUp: bopisEnabled,
    hasFavorites: favoritesEnabled,
    hasScanner: true,
    promises: [
      SHIPPING_AND_RETURNS_ONE,
      SHIPPING_AND_RETURNS_TWO,
      SHIPPING_AND_RETURNS_THREE,
      SHIPPING_AND_RETURNS_FOUR,
    ],
    arrangeSizes: asTheyCome,
    recommend: fetchSimilarStyles,
    recommendsForBag: false,
  },
  vke: {
    blocks: [
      pictures,
      {
        key: 'name',
        isEarly: true,
        look: 'close',
        sections: [
          model,
          ...colours,
          { key: 'price', Part: Price },
          { key: 'labels', Part: Labels },
          { key: 'goldLoop', Part: GoldLoopLabel },
        ],
      },
      sizes,
      { key: 'shipping', look: 'ruled', isFor: isSold, sections: [quantity] },
      details,
      { key: 'more', look: 'wide', sections: [recommended, story] },
    ],
    limitPer: 'size',
    keepsSize: true,
    codeFor: identity,
    ordersAhead: false,
    canPickUp: never,
    hasFavorites: favoritesEnabled,
    hasScanner: true,
    promises: [SHIPPING_AND_RETURNS_ONE, SHIPPING_AND_RETURNS_FOUR],
    arrangeSizes: asTheyCome,
    recommend: fetchRecommendationsForBag,
    recommendsForBag: true,
  },
  merak: {
    blocks: [
      pictures,
      {
        key: 'name',
        isEarly: true,
        look: 'close',
        sections: [...colours, { key: 'price', Part: PriceWithTax }, { key: 'labels', Part: Labels }],
      },
      {
        key: 'sizes',
        sections: [
          { key: 'sizes', Part: SizeSection },
          { key: 'sizeGuide', Part: SizeGuideLink },
        ],
      },
      { key: 'shipping', look: 'ruled', isFor: isSold, sections: [quantity, { key: 'pinCode', Part: PinCode }] },
      {
        key: 'details',
        sections: [
          { key: 'details', Part: DetailsInFull },
          { key: 'goldLoop', Part: GoldLoopLabel },
        ],
      },
      { key: 'more', look: 'wide', sections: [share, { key: 'recommended', Part: Recommended }, story] },
    ],
    limitPer: 'size',
    keepsSize: true,
    codeFor: extractPC9FromProductId,
    ordersAhead: false,
    canPickUp: never,
    hasFavorites: always,
    hasScanner: false,
    promises: [],
    arrangeSizes: arrangeIndianSizes,
    recommend: fetchRecommendationsInIndia,
    recommendsForBag: false,
  },
};

export const pageEdition = () => getRegionData(editions, appRegion);
