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
import { arrangeIndianSizes, keepSizeSequence } from './model/sizes';
import { fetchRecommendationsForBag, fetchRecommendationsInIndia, fetchSimilarStyles } from './page/recommendations';
import { Drawers, PlainDetails } from './parts/Details';
import { DetailsInFull } from './parts/DetailsInFull';
import { ElevatedPDP } from './parts/ElevatedPDP';
import { Gallery } from './parts/Gallery';
import { MySize } from './parts/MySize';
import { BackOrderDate, CrossSell, LowStockWarning, PreOrderDate, StoreNotes } from './parts/Notes';
import { PinCode } from './parts/PinCode';
import { PriceWithTax } from './parts/PriceWithTax';
import {
  ColourName,
  Colours,
  GoldLoopBadge,
  GoldLoopLabel,
  Instalments,
  Labels,
  ModelSize,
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
import type { EditionRules } from './rules';

/** The layout of an edition's product page, and the rules by which the edition sells. */
type PageEdition = EditionRules & { blocks: Block[] };

const always = () => true;
const never = () => false;
const isNotGiftCard = (product: PageProduct) => !isGiftCard(product);
const isAvailable = (product: PageProduct) => !isUnavailable(product);
const hasNoDrawers = () => !pdpEnhancementsEnabled();

const pictureBlock: Block = { key: 'pictures', isEarly: true, look: 'wide', sections: [Gallery, GoldLoopBadge] };
const createNameBlock = (...sections: Section[]): Block => ({ key: 'name', isEarly: true, look: 'close', sections });
const createShippingBlock = (...sections: Section[]): Block => ({
  key: 'shipping',
  look: 'ruled',
  isFor: isAvailable,
  sections,
});
const createLastBlock = (...sections: Section[]): Block => ({ key: 'more', look: 'wide', sections });

const modelSizeSection: Section = { Part: ModelSize, flag: pdpEnhancementsEnabled, isFor: isNotGiftCard };
/**
 * Hidden for gift cards, because it would always be the price of the first card value, even if another value is
 * selected.
 */
const priceSection: Section = { Part: Price, isFor: isNotGiftCard };
const sizeBlock: Block = {
  key: 'sizes',
  sections: [
    SizeSection,
    { Part: LowStockWarning, isFor: isAvailable },
    StoreNotes,
    { Part: MySize, isFor: isNotGiftCard },
    CrossSell,
    { Part: FitInfo, flag: reviewsV2Enabled, isFor: isNotGiftCard },
    { Part: BackOrderDate, isFor: isAvailable },
  ],
};
const detailBlock: Block = {
  key: 'details',
  sections: [
    { Part: Drawers, flag: pdpEnhancementsEnabled },
    { Part: PlainDetails, flag: hasNoDrawers },
    ReviewSummary,
    { Part: RecentReviews, flag: reviewsV2Enabled },
  ],
};
const recommendationSection: Section = { Part: Recommended, flag: productRecommendationsEnabled };
const storySection: Section = { Part: ElevatedPDP, isFor: ({ pdpCmsAppContentId1 }) => Boolean(pdpCmsAppContentId1) };

const { SHIPPING_AND_RETURNS_ONE, SHIPPING_AND_RETURNS_TWO, SHIPPING_AND_RETURNS_THREE, SHIPPING_AND_RETURNS_FOUR } =
  trKeys.ProductDisplay;

const editions: Readonly<Record<EditionCode, PageEdition>> = {
  vka: {
    blocks: [
      pictureBlock,
      createNameBlock(
        modelSizeSection,
        ColourName,
        Colours,
        Title,
        priceSection,
        { Part: Instalments, flag: afterPayEnabled, isFor: isNotGiftCard },
        Labels,
        GoldLoopLabel,
      ),
      sizeBlock,
      createShippingBlock(Quantity, PreOrderDate, { Part: ShippingOptions, flag: bopisEnabled }),
      detailBlock,
      createLastBlock(Share, recommendationSection, storySection),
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
    arrangeSizes: keepSizeSequence,
    fetchRecommendations: fetchSimilarStyles,
    recommendsForBag: false,
    maxRecommended: 8,
  },
  vke: {
    blocks: [
      pictureBlock,
      createNameBlock(modelSizeSection, ColourName, Colours, Title, priceSection, Labels, GoldLoopLabel),
      sizeBlock,
      createShippingBlock(Quantity),
      detailBlock,
      createLastBlock(recommendationSection, storySection),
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
    arrangeSizes: keepSizeSequence,
    fetchRecommendations: fetchRecommendationsForBag,
    recommendsForBag: true,
    maxRecommended: 8,
    isRecommendedInCapitals: true,
  },
  merak: {
    blocks: [
      pictureBlock,
      createNameBlock(ColourName, Colours, Title, { Part: PriceWithTax, isFor: isNotGiftCard }, Labels),
      { key: 'sizes', sections: [SizeSection, SizeGuideLink] },
      createShippingBlock(Quantity, PinCode),
      { key: 'details', sections: [DetailsInFull, GoldLoopLabel] },
      createLastBlock(Share, Recommended, storySection),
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
    fetchRecommendations: fetchRecommendationsInIndia,
    recommendsForBag: false,
    isRecommendedInCapitals: true,
  },
};

export const getPageEdition = () => getRegionData(editions, appRegion);
