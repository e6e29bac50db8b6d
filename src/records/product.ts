import type { Money } from './money';

/** The soft price is the price after the first reduction, and the hard price the one after the final reduction. */
export type ProductPrice = Money & {
  regularPrice: number;
  softPrice?: number;
  hardPrice?: number;
  regularPriceFormattedValue: string;
  softPriceFormattedValue?: string;
  hardPriceFormattedValue?: string;
};

export type ImageFormat =
  'Grid_Mobile' | 'Regular_Mobile' | 'Thumb_Mobile' | 'Cart_Mobile' | 'Quickview_Desktop' | 'Swatch';

export type ProductImage = {
  /** Contains the name of the rendition between two "$" signs. */
  url: string;
  format: ImageFormat;
  altText?: string;
};

export type ProductVideo = { url: string; format: 'Video'; altText?: string };

export type GiftCardType = 'PHYSICAL_GIFTCARD' | 'ELECTRONIC_GIFTCARD';

export type Stock = {
  stockLevel: number;
  stockLevelStatus: 'inStock' | 'lowStock' | 'outOfStock';
  /** The number of units that are still on their way to the warehouse, and the date on which they arrive. */
  asnQty?: number;
  asnDate?: string;
};

/** One size of a product in one colour. */
export type VariantOption = {
  /**
   * The colour's code, a "0" and the size code. For trousers, the size code is the two digits of the waist and the two
   * digits of the length.
   */
  code: string;
  upc: string;
  /** For example "32W X 30L", "M" or "One Size". */
  displaySizeDescription: string;
  stock: Stock;
};

/** The misspelling is intentional: the back end uses it. */
export type ProductSizeType = 'ONE_DIMENTIONAL' | 'TWO_DIMENTIONAL';

export type ProductType = { code: string; name?: string; productSizeType: ProductSizeType };

export type Classification = {
  code: string;
  name: string;
  features: { code: string; name: string; featureValues: { value: string }[] }[];
};

/** The fields that product tiles and product pages share. */
type ProductBasics = {
  /** The code of the product in one colour: 9 digits. */
  code: string;
  /** The code of the style, which is the same for all its colours: the first 5 digits of `code`. */
  baseProduct: string;
  name: string;
  colorName: string;
  colorGroup: string;
  department: string;
  itemType: string;
  url: string;
  price: ProductPrice;
  merchantBadge?: string;
  promotionalBadge?: string;
  preOrder?: boolean;
  comingSoon?: boolean;
  soldOutForever?: boolean;
  giftCardType?: GiftCardType;
  channels: string[];
  customizable?: boolean;
};

export type ProductTile = ProductBasics & {
  preferredCategory: string;
  images: ProductImage[];
  galleryList?: { galleryImage?: ProductImage[] };
  /** All colours of the style. */
  variantOptions: { code: string; variantOptionQualifiers: { qualifier: 'swatch'; value: string }[] }[];
  /** India's edition uses `swatches` and `galleryImageList` in place of `variantOptions` and `images`. */
  swatches: Swatch[];
  galleryImageList: { galleryImage?: ProductImage[] };
};

export type Product = ProductBasics & {
  /** Contains HTML. */
  description: string;
  productType: ProductType;
  sizeGuide?: string;
  maxOrderQuantity: number;
  minOrderQuantity: number;
  sku?: string;
  soldIndividually?: boolean;
  purchasable: boolean;
  /** Format: "YYYY-MM-DD" */
  preOrderShipDate?: string;
  backOrder?: boolean;
  averageOverallRatings: number;
  crossSellProductUrl?: string;
  crossSellSizeGroup?: string;
  /** Only present if the product page shows editorial content. */
  pdpCmsAppContentId1?: string;
  vkcoBreadcrumbs: { categoryCode: string; name: string }[];
  variantOptions: VariantOption[];
  variantSize?: string[];
  variantWaist?: string[];
  variantLength?: string[];
  classifications: Classification[];
  galleryImageList: { galleryImage: ProductImage[]; videos?: ProductVideo[] };
};

export type Swatch = { code: string; colorName: string; imageUrl: string; active: boolean; purchasable: boolean };

export type SwatchData = {
  swatches: Swatch[];
  swatchAvailabilities: {
    code: string;
    variantsAvailability: { code: string; waist?: string; length?: string; size?: string }[];
  }[];
};

/** India's edition gets product and swatches in one reply, with two more HTML texts about style and care. */
export type ProductWithSwatches = Product & SwatchData & { c_Style11: string; c_Style12: string };

/** The reply of the barcode service. */
export type ScannedProduct = { id: string; name: string };

export type ProductReviews = {
  reviews: { id: string; headline: string; comment: string; rating: number; date: string; alias: string }[];
};

/** The stock of each size in the online warehouse and in the stores that ship. */
export type ChannelInventory = {
  inventoryItems: {
    itemId: string;
    channels: {
      channelType: 'onlineDC' | 'stores';
      inventory: { sku: string; quantityOnStock: number; sfsAvailableToSellQuantity: number }[];
    }[];
  }[];
};

export type StoreInventoryList = { inventoryItems: { sku: string; quantityOnStock: number }[] };
