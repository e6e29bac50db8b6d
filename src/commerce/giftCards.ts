import { createStoredData } from '@/core/storage';
import type { ProductImage } from '@/records/product';
import { VellDTO } from './vellDto';

/** The value of `hasGiftCardEntries` if the bag contains only e-gift cards. */
export const EGIFTCARD_ONLY = 'EGIFTCARD_ONLY';
/** If this is true, nothing can be added to the bag, because an e-gift card must be ordered alone. */
export const hasOnlyEGiftCard = ({ hasGiftCardEntries }: { hasGiftCardEntries?: string }) =>
  hasGiftCardEntries === EGIFTCARD_ONLY;

export const giftMessageMaxLength = 250;

const imageParameters = 'fmt=png&qlt=40&resMode=bisharp&op_usm=0.6,0.6,8&fit=crop,0&wid=390&hei=525';

/** Returns the URL of a gift card's picture, in the size that the gift card screen needs. */
export const generateCustomGalleryImageSizeUrl = (url?: string) =>
  url ? url.replace('$qv_desktop_full$', imageParameters) : undefined;

type ProductWithGallery = { galleryImageList?: { galleryImage?: ProductImage[] } };

export const getGiftCardGalleryImage = (product?: ProductWithGallery) =>
  product?.galleryImageList?.galleryImage?.find(({ format }) => format === 'Quickview_Desktop');

/** Returns the pictures of the designs of a physical gift card. */
export const getPhysicalGiftSwatches = (product?: ProductWithGallery) =>
  product?.galleryImageList?.galleryImage?.filter(({ format }) => format === 'Swatch');

const { EGC, PGC } = VellDTO.GiftCardType;

/** True if the order contains only gift cards, which cannot be returned. */
export const isOrderHasOnlyGC = (entries: { styleName?: string }[] = []) =>
  entries.every(({ styleName }) => styleName === PGC || styleName === EGC);

const isDefined = (data: unknown): data is unknown => data !== undefined;
const storedFormData = createStoredData('E_GIFT_CARD_FORM_DATA', isDefined);

/** @public For keeping the e-gift card form after a restart. The app only keeps it in memory. */
export const setEGiftCardFormData = storedFormData.set;
/** @public See `setEGiftCardFormData`. */
export const getEGiftCardFormData = async () => (await storedFormData.get()) ?? false;
/** The data contains names and e-mail addresses, so it is deleted at log-out. */
export const removeEGiftCardFormData = storedFormData.remove;
