import type { EditionCode } from './types';

export const Regions = { VKA: 'vka', VKE: 'vke', MERAK: 'merak' } as const satisfies Record<string, EditionCode>;

/** The entry of one edition, if the table has one. Tables are read when used, never while a module loads. */
export function getRegionData<T>(table: Readonly<Record<EditionCode, T>>, region: EditionCode): T;
export function getRegionData<T>(table: Readonly<Partial<Record<EditionCode, T>>>, region: EditionCode): T | undefined;
export function getRegionData<T>(table: Readonly<Partial<Record<EditionCode, T>>>, region: EditionCode) {
  return table[region];
}

const flagged = (flag: boolean) => flag;
const always = () => true;

/** What sets the editions apart: America's, Europe's and India's value of each trait. */
export function traitsOf(region: EditionCode) {
  const choose = <T>(vka: T, vke: T, merak: T) => getRegionData({ vka, vke, merak }, region);
  return {
    /** False: the base store decides whether the app sells. */
    commerceSupported: choose(true, false, true),
    /** False: the tabs of Europe. */
    commonBottomTabs: choose(true, false, true),
    showFavoritesInBottomTab: choose(flagged, flagged, always),
    showBagInBottomTab: choose(flagged, flagged, always),
    getDefaultCountry: choose('US', 'GB', 'IN'),
    /** False: the base store can be fetched before anyone signs in. */
    isTokenRequired: choose(false, false, true),
    /** Addresses need a region (state). */
    isRegionRequired: choose(true, false, true),
    getGrantType: choose('refresh_token', 'refresh_token', 'refresh'),
    /** An onboarded member is taken to the shop tab once the data is fresh. */
    changeActiveTab: choose(false, false, true),
    /** The checkout summary shows delivery date and tax. */
    isShowInfo: choose(true, true, false),
    displayPromoUtilities: choose(false, false, true),
    isRequiredDeliveryMode: choose(true, false, true),
    /** Prices in summaries are written by the app, not by the back end. */
    formatPriceIcon: choose(false, false, true),
    showGeneralOrderConfirmation: choose(true, false, true),
    showShippingOnOrderConfirmation: choose(true, false, false),
    showSecurelySaveCard: choose(true, true, false),
    /** Carousels show gallery images and prices written by the app. */
    formatCarouselItems: choose(false, false, true),
    /** A new bag has no payment mode yet. */
    isEmptyPaymentMode: choose(false, false, true),
    showCardBillingAddress: choose(true, true, false),
    /** The bag's summary says that tax is included. */
    showTaxInfo: choose(false, false, true),
    /** Images of the Discover feed follow the height of the screen. */
    dynamicImageHeight: choose(false, false, true),
    showFitCompositionInfo: choose(true, true, false),
    showFullSizeImage: choose(true, true, false),
  };
}
