import type { Money } from './money';

/** The soft price is the first markdown, the hard price the final one. */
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
  /** Contains the name of the rendition between two "$". */
  url: string;
  format: ImageFormat;
  altText?: string;
};

export type ProductVideo = { url: string; format: 'Video'; altText?: string };

export type GiftCardType = 'PHYSICAL_GIFTCARD' | 'ELECTRONIC_GIFTCARD';

export type Stock = {
  stockLevel: number;
  stockLevelStatus: 'inStock' | 'lowStock' | 'outOfStock';
  /** Units that are still on their way, and when they arrive. */
  asnQty?: number;
  asnDate?: string;
};

/** One size of one colour. */
export type VariantOption = {
  /** The colour's code, a "0" and the size code: for trousers the two digits of the waist and those of the length. */
  code: string;
  upc: string;
  /** "32W X 30L", "M" or "One Size". */
  displaySizeDescription: string;
  stock: Stock;
};

/** The back end misspells both. */
export type ProductSizeType = 'ONE_DIMENTIONAL' | 'TWO_DIMENTIONAL';

export type ProductType = { code: string; name?: string; productSizeType: ProductSizeType };

export type Classification = {
  code: string;
  name: string;
  features: { code: string; name: string; featureValues: { value: string }[] }[];
};

/** The fields that product tiles and product pages share. */
type ProductBasics = {
  /** One colour of a style: 9 digits. */
  code: string;
  /** The style: the first 5 digits. */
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
  galleryList?: { galleryImage: ProductImage[] };
  /** The colours of the style. */
  variantOptions: { code: string; variantOptionQualifiers: { qualifier: 'swatch'; value: string }[] }[];
  /** The same colours and pictures, in the fields that the Asian edition reads. */
  swatches: Swatch[];
  galleryImageList: { galleryImage: ProductImage[] };
};

export type Product = ProductBasics & {
  /** HTML. */
  description: string;
  productType: ProductType;
  sizeGuide?: string;
  maxOrderQuantity: number;
  minOrderQuantity: number;
  sku?: string;
  soldIndividually?: boolean;
  purchasable: boolean;
  /** "YYYY-MM-DD" */
  preOrderShipDate?: string;
  backOrder?: boolean;
  averageOverallRatings: number;
  crossSellProductUrl?: string;
  crossSellSizeGroup?: string;
  /** Set when the page shows editorial content. */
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

/** The Asian edition gets product and swatches in one reply, with two more HTML texts about style and care. */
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

export type StoreShelf = { inventoryItems: { sku: string; quantityOnStock: number }[] };
