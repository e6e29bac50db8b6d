import type { EditionCode } from './types';

export const Regions = { VKA: 'vka', VKE: 'vke', MERAK: 'merak' } as const satisfies Record<string, EditionCode>;

/**
 * Returns the entry of one edition, if the table has one. Call this when the value is needed and never while a module
 * loads, because tests change the edition afterwards.
 */
export function getRegionData<T>(table: Readonly<Record<EditionCode, T>>, region: EditionCode): T;
export function getRegionData<T>(table: Readonly<Partial<Record<EditionCode, T>>>, region: EditionCode): T | undefined;
export function getRegionData<T>(table: Readonly<Partial<Record<EditionCode, T>>>, region: EditionCode) {
  return table[region];
}

const followFlag = (flag: boolean) => flag;
const always = () => true;

/** The differences between the editions. `choose` takes the values for the Americas, Europe and India. */
export function getEditionTraits(region: EditionCode) {
  const choose = <T>(vka: T, vke: T, merak: T) => getRegionData({ vka, vke, merak }, region);
  return {
    /** If false, the base store decides whether the app sells online. */
    commerceSupported: choose(true, false, true),
    showFavoritesInBottomTab: choose(followFlag, followFlag, always),
    showBagInBottomTab: choose(followFlag, followFlag, always),
    getDefaultCountry: choose('US', 'GB', 'IN'),
    /** If false, the app can fetch the base store before it has an access token. */
    isTokenRequired: choose(false, false, true),
    /** True if addresses need a region (state). */
    isRegionRequired: choose(true, false, true),
    getGrantType: choose('refresh_token', 'refresh_token', 'refresh'),
    /** If true, members who have finished the onboarding see the shop tab after the app start. */
    changeActiveTab: choose(false, false, true),
    displayPromoUtilities: choose(false, false, true),
    /** If true, the app formats the prices in summaries itself, instead of using the back end's text. */
    formatPriceIcon: choose(false, false, true),
    showGeneralOrderConfirmation: choose(true, false, true),
    showShippingOnOrderConfirmation: choose(true, false, false),
    showSecurelySaveCard: choose(true, true, false),
    /** If true, carousels show gallery images, and prices that the app formats itself. */
    formatCarouselItems: choose(false, false, true),
    /** If true, no payment method is selected in a new bag. Otherwise, the saved card is selected. */
    isEmptyPaymentMode: choose(false, false, true),
    showCardBillingAddress: choose(true, true, false),
    /** If true, the height of images in the Discover feed depends on the height of the screen. */
    dynamicImageHeight: choose(false, false, true),
    showFullSizeImage: choose(true, true, false),

    // The app does not read the values below. The bottom tabs are the same everywhere, and the screens have their own
    // code for the other differences.
    commonBottomTabs: choose(true, false, true),
    isShowInfo: choose(true, true, false),
    isRequiredDeliveryMode: choose(true, false, true),
    showTaxInfo: choose(false, false, true),
    showFitCompositionInfo: choose(true, true, false),
  };
}
