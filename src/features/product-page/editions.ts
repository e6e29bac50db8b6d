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
import { BackOrderDate, CrossSell, FewLeft, PreOrderDate, StoreNotes } from './parts/Notes';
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

/** The layout of an edition's product page, and the rules by which it sells. */
type PageEdition = Rules & { blocks: Block[] };

const always = () => true;
const never = () => false;
const isWorn = (product: PageProduct) => !isGiftCard(product);
const isSold = (product: PageProduct) => !isUnavailable(product);
const withoutDrawers = () => !pdpEnhancementsEnabled();

const pictures: Block = { key: 'pictures', isEarly: true, look: 'wide', sections: [Gallery, GoldLoopBadge] };
const name = (...sections: Section[]): Block => ({ key: 'name', isEarly: true, look: 'close', sections });
const shipping = (...sections: Section[]): Block => ({ key: 'shipping', look: 'ruled', isFor: isSold, sections });
const more = (...sections: Section[]): Block => ({ key: 'more', look: 'wide', sections });

const model: Section = { Part: ModelLine, flag: pdpEnhancementsEnabled, isFor: isWorn };
/** Not for gift cards: the price would be that of the first card value, and not of the selected one. */
const price: Section = { Part: Price, isFor: isWorn };
const sizes: Block = {
  key: 'sizes',
  sections: [
    SizeSection,
    { Part: FewLeft, isFor: isSold },
    StoreNotes,
    { Part: MySize, isFor: isWorn },
    CrossSell,
    { Part: FitInfo, flag: reviewsV2Enabled, isFor: isWorn },
    { Part: BackOrderDate, isFor: isSold },
  ],
};
const details: Block = {
  key: 'details',
  sections: [
    { Part: Drawers, flag: pdpEnhancementsEnabled },
    { Part: PlainDetails, flag: withoutDrawers },
    ReviewSummary,
    { Part: RecentReviews, flag: reviewsV2Enabled },
  ],
};
const recommended: Section = { Part: Recommended, flag: productRecommendationsEnabled };
const story: Section = { Part: ElevatedPDP, isFor: ({ pdpCmsAppContentId1 }) => Boolean(pdpCmsAppContentId1) };

const { SHIPPING_AND_RETURNS_ONE, SHIPPING_AND_RETURNS_TWO, SHIPPING_AND_RETURNS_THREE, SHIPPING_AND_RETURNS_FOUR } =
  trKeys.ProductDisplay;

const editions: Readonly<Record<EditionCode, PageEdition>> = {
  vka: {
    blocks: [
      pictures,
      name(
        model,
        ColourName,
        Colours,
        Title,
        price,
        { Part: Instalments, flag: afterPayEnabled, isFor: isWorn },
        Labels,
        GoldLoopLabel,
      ),
      sizes,
      shipping(Quantity, PreOrderDate, { Part: ShippingOptions, flag: bopisEnabled }),
      details,
      more(Share, recommended, story),
    ],
    limitPer: 'colour',
    keepsSize: false,
    ordersAhead: true,
    canPickUp: bopisEnabled,
    hasFavorites: favoritesEnabled,
    hasScanner: true,
    hasSizeGuides: true,
    hasStores: true,
    reports: ['origin', 'favourites', 'sharing'],
    promises: [
      SHIPPING_AND_RETURNS_ONE,
      SHIPPING_AND_RETURNS_TWO,
      SHIPPING_AND_RETURNS_THREE,
      SHIPPING_AND_RETURNS_FOUR,
    ],
    arrangeSizes: asTheyCome,
    recommend: fetchSimilarStyles,
    recommendsForBag: false,
    mostRecommended: 8,
  },
  vke: {
    blocks: [
      pictures,
      name(model, ColourName, Colours, Title, price, Labels, GoldLoopLabel),
      sizes,
      shipping(Quantity),
      details,
      more(recommended, story),
    ],
    limitPer: 'size',
    keepsSize: true,
    ordersAhead: false,
    canPickUp: never,
    hasFavorites: favoritesEnabled,
    hasScanner: true,
    hasSizeGuides: true,
    hasStores: true,
    reports: ['favourites', 'sharing'],
    promises: [SHIPPING_AND_RETURNS_ONE, SHIPPING_AND_RETURNS_FOUR],
    arrangeSizes: asTheyCome,
    recommend: fetchRecommendationsForBag,
    recommendsForBag: true,
    mostRecommended: 8,
    isRecommendedInCapitals: true,
  },
  merak: {
    blocks: [
      pictures,
      name(ColourName, Colours, Title, { Part: PriceWithTax, isFor: isWorn }, Labels),
      { key: 'sizes', sections: [SizeSection, SizeGuideLink] },
      shipping(Quantity, PinCode),
      { key: 'details', sections: [DetailsInFull, GoldLoopLabel] },
      more(Share, Recommended, story),
    ],
    limitPer: 'size',
    keepsSize: true,
    ordersAhead: false,
    canPickUp: never,
    hasFavorites: always,
    hasScanner: false,
    hasSizeGuides: false,
    hasStores: false,
    refusesInPlace: true,
    ticksReminders: true,
    reports: [],
    promises: [],
    arrangeSizes: arrangeIndianSizes,
    recommend: fetchRecommendationsInIndia,
    recommendsForBag: false,
    isRecommendedInCapitals: true,
  },
};

export const pageEdition = () => getRegionData(editions, appRegion);
