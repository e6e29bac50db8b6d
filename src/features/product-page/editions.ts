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
import { arrangeIndianSizes, keepSizeOrder } from './model/sizes';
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

/** The layout of an edition's product page, and the rules by which the edition sells. */
type PageEdition = Rules & { blocks: Block[] };

const always = () => true;
const never = () => false;
const isNotGiftCard = (product: PageProduct) => !isGiftCard(product);
const isAvailable = (product: PageProduct) => !isUnavailable(product);
const withoutDrawers = () => !pdpEnhancementsEnabled();

const pictures: Block = { key: 'pictures', isEarly: true, look: 'wide', sections: [Gallery, GoldLoopBadge] };
const name = (...sections: Section[]): Block => ({ key: 'name', isEarly: true, look: 'close', sections });
const shipping = (...sections: Section[]): Block => ({ key: 'shipping', look: 'ruled', isFor: isAvailable, sections });
const more = (...sections: Section[]): Block => ({ key: 'more', look: 'wide', sections });

const model: Section = { Part: ModelLine, flag: pdpEnhancementsEnabled, isFor: isNotGiftCard };
/**
 * Hidden for gift cards, because it would always be the price of the first card value, even if another value is
 * selected.
 */
const price: Section = { Part: Price, isFor: isNotGiftCard };
const sizes: Block = {
  key: 'sizes',
  sections: [
    SizeSection,
    { Part: FewLeft, isFor: isAvailable },
    StoreNotes,
    { Part: MySize, isFor: isNotGiftCard },
    CrossSell,
    { Part: FitInfo, flag: reviewsV2Enabled, isFor: isNotGiftCard },
    { Part: BackOrderDate, isFor: isAvailable },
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
        { Part: Instalments, flag: afterPayEnabled, isFor: isNotGiftCard },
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
    acceptsAdvanceOrders: true,
    canPickUp: bopisEnabled,
    hasFavorites: favoritesEnabled,
    hasScanner: true,
    hasSizeGuides: true,
    hasStores: true,
    extraEvents: ['origin', 'favourites', 'sharing'],
    deliveryPromises: [
      SHIPPING_AND_RETURNS_ONE,
      SHIPPING_AND_RETURNS_TWO,
      SHIPPING_AND_RETURNS_THREE,
      SHIPPING_AND_RETURNS_FOUR,
    ],
    arrangeSizes: keepSizeOrder,
    recommend: fetchSimilarStyles,
    recommendsForBag: false,
    maxRecommended: 8,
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
    acceptsAdvanceOrders: false,
    canPickUp: never,
    hasFavorites: favoritesEnabled,
    hasScanner: true,
    hasSizeGuides: true,
    hasStores: true,
    extraEvents: ['favourites', 'sharing'],
    deliveryPromises: [SHIPPING_AND_RETURNS_ONE, SHIPPING_AND_RETURNS_FOUR],
    arrangeSizes: keepSizeOrder,
    recommend: fetchRecommendationsForBag,
    recommendsForBag: true,
    maxRecommended: 8,
    isRecommendedInCapitals: true,
  },
  merak: {
    blocks: [
      pictures,
      name(ColourName, Colours, Title, { Part: PriceWithTax, isFor: isNotGiftCard }, Labels),
      { key: 'sizes', sections: [SizeSection, SizeGuideLink] },
      shipping(Quantity, PinCode),
      { key: 'details', sections: [DetailsInFull, GoldLoopLabel] },
      more(Share, Recommended, story),
    ],
    limitPer: 'size',
    keepsSize: true,
    acceptsAdvanceOrders: false,
    canPickUp: never,
    hasFavorites: always,
    hasScanner: false,
    hasSizeGuides: false,
    hasStores: false,
    showsRefusalsOnPage: true,
    showsNotificationTick: true,
    extraEvents: [],
    deliveryPromises: [],
    arrangeSizes: arrangeIndianSizes,
    recommend: fetchRecommendationsInIndia,
    recommendsForBag: false,
    isRecommendedInCapitals: true,
  },
};

export const pageEdition = () => getRegionData(editions, appRegion);
