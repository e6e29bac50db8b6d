import { isStockOver } from '@/commerce/variantStock';
import type { Classification, Product, ProductWithSwatches, VariantOption } from '@/records/product';

/** The product that the page shows. Back ends leave out the fields that a product does not have. */
export type PageProduct = Partial<ProductWithSwatches> & Pick<Product, 'code'>;

/** Some shops sell only what is in stock, even if their back ends mark a product for preorder or back order. */
export const applyAdvanceOrderRule = (product: PageProduct, acceptsAdvanceOrders: boolean): PageProduct =>
  acceptsAdvanceOrders ? product : { ...product, preOrder: false, backOrder: false };

/** A gift card has card values instead of sizes, and no fit. */
export const isGiftCard = ({ giftCardType }: PageProduct) => Boolean(giftCardType);

export const getSizes = ({ variantOptions = [] }: PageProduct) => variantOptions;

export const isSoldOut = (product: PageProduct) => Boolean(product.soldOutForever) || getSizes(product).length === 0;

export const isComingSoon = (product: PageProduct) =>
  Boolean(product.comingSoon) && isStockOver(product.variantOptions);

/**
 * True if the product is either not on sale yet or discontinued, and its stock is over. In the Americas and India, only
 * the stock of the first size counts for this.
 */
export const isUnavailable = (product: PageProduct) =>
  isStockOver(product.variantOptions) && (isComingSoon(product) || isSoldOut(product));

export const hasOneSize = ({ variantOptions }: PageProduct) =>
  variantOptions?.length === 1 && variantOptions[0]?.displaySizeDescription === 'One Size';

/** The size is out of stock, but new units are on their way and can already be ordered. */
export const isOnBackOrder = (product: PageProduct, variant?: VariantOption) =>
  Boolean(product.backOrder) && variant?.stock?.stockLevel === 0 && (variant.stock.asnQty ?? 0) > 0;

const isApparel = ({ name = '', code = '' }: Partial<Classification>) =>
  [name, code].some((text) => text.toUpperCase().includes('APPAREL'));

/**
 * Returns the details about one aspect of a garment, for example the fit. The aspect is found by its translated `name`
 * or by its `code`.
 */
export const getFeatureValues = (classifications: Classification[] = [], name: string, code: string) =>
  classifications
    .filter(isApparel)
    .flatMap(({ features = [] }) => features)
    .filter((feature) => feature.name?.toUpperCase().includes(name) || feature.code?.includes(code))
    .flatMap((feature) => feature.featureValues?.map(({ value }) => value ?? '') ?? []);
