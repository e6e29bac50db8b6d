import type { EditionCode } from './types';

export const Regions = { VKA: 'vka', VKE: 'vke', MERAK: 'merak' } as const satisfies Record<string, EditionCode>;

/** The entry of one edition, if the table has one. Tables are read when used, never while a module loads. */
export function getRegionData<T>(table: Readonly<Record<EditionCode, T>>, region: EditionCode): T;
export function getRegionData<T>(table: Readonly<Partial<Record<EditionCode, T>>>, region: EditionCode): T | undefined;
export function getRegionData<T>(table: Readonly<Partial<Record<EditionCode, T>>>, region: EditionCode) {
  return table[region];
}

type Edition = {
  /** False: the base store decides whether the app sells. */
  commerceSupported: boolean;
  /** False: the tabs of Europe. */
  commonBottomTabs: boolean;
  showFavoritesInBottomTab: (flag: boolean) => boolean;
  showBagInBottomTab: (flag: boolean) => boolean;
  getDefaultCountry: 'US' | 'GB' | 'IN';
  /** False: the base store can be fetched before anyone signs in. */
  isTokenRequired: boolean;
  /** Addresses need a region (state). */
  isRegionRequired: boolean;
  getGrantType: 'refresh_token' | 'refresh';
  /** An onboarded member is taken to the shop tab once the data is fresh. */
  changeActiveTab: boolean;
  /** The checkout summary shows delivery date and tax. */
  isShowInfo: boolean;
  displayPromoUtilities: boolean;
  isRequiredDeliveryMode: boolean;
  /** Prices in summaries are written by the app, not by the back end. */
  formatPriceIcon: boolean;
  showGeneralOrderConfirmation: boolean;
  showShippingOnOrderConfirmation: boolean;
  showSecurelySaveCard: boolean;
  /** Carousels show gallery images and prices written by the app. */
  formatCarouselItems: boolean;
  /** A new bag has no payment mode yet. */
  isEmptyPaymentMode: boolean;
  showCardBillingAddress: boolean;
  /** The bag's summary says that tax is included. */
  showTaxInfo: boolean;
  /** Images of the Discover feed follow the height of the screen. */
  dynamicImageHeight: boolean;
  showFitCompositionInfo: boolean;
  showFullSizeImage: boolean;
};

const flagged = (flag: boolean) => flag;
const always = () => true;

export const editions: Readonly<Record<EditionCode, Edition>> = {
  vka: {
    commerceSupported: true,
    commonBottomTabs: true,
    showFavoritesInBottomTab: flagged,
    showBagInBottomTab: flagged,
    getDefaultCountry: 'US',
    isTokenRequired: false,
    isRegionRequired: true,
    getGrantType: 'refresh_token',
    changeActiveTab: false,
    isShowInfo: true,
    displayPromoUtilities: false,
    isRequiredDeliveryMode: true,
    formatPriceIcon: false,
    showGeneralOrderConfirmation: true,
    showShippingOnOrderConfirmation: true,
    showSecurelySaveCard: true,
    formatCarouselItems: false,
    isEmptyPaymentMode: false,
    showCardBillingAddress: true,
    showTaxInfo: false,
    dynamicImageHeight: false,
    showFitCompositionInfo: true,
    showFullSizeImage: true,
  },
  vke: {
    commerceSupported: false,
    commonBottomTabs: false,
    showFavoritesInBottomTab: flagged,
    showBagInBottomTab: flagged,
    getDefaultCountry: 'GB',
    isTokenRequired: false,
    isRegionRequired: false,
    getGrantType: 'refresh_token',
    changeActiveTab: false,
    isShowInfo: true,
    displayPromoUtilities: false,
    isRequiredDeliveryMode: false,
    formatPriceIcon: false,
    showGeneralOrderConfirmation: false,
    showShippingOnOrderConfirmation: false,
    showSecurelySaveCard: true,
    formatCarouselItems: false,
    isEmptyPaymentMode: false,
    showCardBillingAddress: true,
    showTaxInfo: false,
    dynamicImageHeight: false,
    showFitCompositionInfo: true,
    showFullSizeImage: true,
  },
  merak: {
    commerceSupported: true,
    commonBottomTabs: true,
    showFavoritesInBottomTab: always,
    showBagInBottomTab: always,
    getDefaultCountry: 'IN',
    isTokenRequired: true,
    isRegionRequired: true,
    getGrantType: 'refresh',
    changeActiveTab: true,
    isShowInfo: false,
    displayPromoUtilities: true,
    isRequiredDeliveryMode: true,
    formatPriceIcon: true,
    showGeneralOrderConfirmation: true,
    showShippingOnOrderConfirmation: false,
    showSecurelySaveCard: false,
    formatCarouselItems: true,
    isEmptyPaymentMode: true,
    showCardBillingAddress: false,
    showTaxInfo: true,
    dynamicImageHeight: true,
    showFitCompositionInfo: false,
    showFullSizeImage: false,
  },
};
