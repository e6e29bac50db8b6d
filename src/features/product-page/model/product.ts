import { isStockOver } from '@/commerce/variantStock';
import type { Classification, Product, ProductWithSwatches, VariantOption } from '@/records/product';

/** The product on show. Back ends leave out what a product does not have. */
export type PageProduct = Partial<ProductWithSwatches> & Pick<Product, 'code'>;

/** Some shops sell only what is there, whatever their back ends say of a product. */
export const asSold = (product: PageProduct, ordersAhead: boolean): PageProduct =>
  ordersAhead ? product : { ...product, preOrder: false, backOrder: false };

/** Nobody wears it: it comes in amounts, and there is nothing to say of its fit. */
export const isGiftCard = ({ giftCardType }: PageProduct) => Boolean(giftCardType);

export const sizesOf = ({ variantOptions = [] }: PageProduct) => variantOptions;

export const isSoldOut = (product: PageProduct) => Boolean(product.soldOutForever) || sizesOf(product).length === 0;

export const isComingSoon = (product: PageProduct) =>
  Boolean(product.comingSoon) && isStockOver(product.variantOptions);

/** Nobody can buy it, in whatever size. */
export const isUnavailable = (product: PageProduct) =>
  isStockOver(product.variantOptions) && (isComingSoon(product) || isSoldOut(product));

export const hasOneSize = ({ variantOptions }: PageProduct) =>
  variantOptions?.length === 1 && variantOptions[0]?.displaySizeDescription === 'One Size';

/** More of the size is on its way, and it can be ordered already. */
export const isOnBackOrder = (product: PageProduct, variant?: VariantOption) =>
  Boolean(product.backOrder) && variant?.stock?.stockLevel === 0 && (variant.stock.asnQty ?? 0) > 0;

const isApparel = ({ name = '', code = '' }: Partial<Classification>) =>
  [name, code].some((text) => text.toUpperCase().includes('APPAREL'));

/** What the shop tells of one side of the garment. The names are in the shopper's language, the codes are not. */
export const featureValues = (classifications: Classification[] = [], name: string, code: string) =>
  classifications
    .filter(isApparel)
    .flatMap(({ features = [] }) => features)
    .filter((feature) => feature.name?.toUpperCase().includes(name) || feature.code?.includes(code))
    .flatMap((feature) => feature.featureValues?.map(({ value }) => value ?? '') ?? []);
