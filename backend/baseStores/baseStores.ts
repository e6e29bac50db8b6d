import type { BaseStore, Feature } from '../../src/records/baseStore.ts';
import { type CountryCode, countries, countryRecord, currencyRecord } from '../countries.ts';

type Edition = 'america' | 'europe' | 'india';

const editionOf = (country: CountryCode): Edition => {
  if (country === 'US' || country === 'CA') return 'america';
  return country === 'IN' ? 'india' : 'europe';
};

const allEditions: Edition[] = ['america', 'europe', 'india'];
const americaAndEurope: Edition[] = ['america', 'europe'];
const noEditions: Edition[] = [];

/** The editions and countries in which each of the app's feature switches is on. */
const featureSwitches: Record<string, (Edition | CountryCode)[]> = {
  Afterpay_Enabled: ['america'],
  App_GooglePay_Enabled: americaAndEurope,
  App_Onboarding_Quiz: ['america'],
  CartPromoCarousel: americaAndEurope,
  EnableBackOrder: ['america'],
  EnablePreOrder: ['america'],
  Favorites: allEditions,
  Favorites_PLP: allEditions,
  Loyalty_Customer: ['US', 'europe'],
  Product_Review_Enhancements: americaAndEurope,
  // Venmo only works between accounts in the United States.
  Venmo_Enabled: ['US'],
  Venmo_SavePayment: ['US'],
  abandoned_cart: americaAndEurope,
  abandoned_checkout: americaAndEurope,
  abandoned_pdp: americaAndEurope,
  abandoned_search: americaAndEurope,
  app_AlldayLoyalty: ['europe'],
  app_bag_bottomnav: ['america'],
  app_bopis: ['america'],
  app_build_the_look: noEditions,
  app_cancel_order: ['america'],
  app_clickncollect: ['europe'],
  app_commerce: allEditions,
  app_commerce_versioned: allEditions,
  app_contactus: allEditions,
  app_disable_ship_to_address: noEditions,
  app_empty_searchresult_reco: americaAndEurope,
  app_freereturn: allEditions,
  app_gated_checkout: ['america'],
  app_giftcard_purchase: ['america'],
  app_giftcard_redemption: ['america'],
  app_giftwrap: ['america'],
  // Off, because the inventory service does not say which products can be pre-ordered. The app takes the stock from the
  // product record instead.
  app_inventory_acc: noEditions,
  app_pdp_enhancements: allEditions,
  app_product_recommendation: allEditions,
  app_product_request: noEditions,
  app_return_exchange_enhancement: americaAndEurope,
  app_scan_to_learn: ['america'],
  app_shoptab_homepage: ['america'],
  app_sizeguide: allEditions,
  app_store_mode: ['america'],
  my_size_enabled: americaAndEurope,
};

/** Only Europe's loyalty system, "GOLDLOOP_GLOBAL", has coins, with which members buy vouchers. */
const loyaltySystems: Record<Edition, string> = { america: 'GOLDLOOP', europe: 'GOLDLOOP_GLOBAL', india: '' };

/** The app treats these two switches as off if they have no minimum app version. */
const minimumAppVersions: Record<string, string> = { CartPromoCarousel: '5.0.0', app_commerce_versioned: '5.0.0' };

const languageNames = new Intl.DisplayNames(['en'], { type: 'language' });

const indianPreferences = {
  c_reservationType: 1,
  c_epochReservationTime: 15,
  c_epochOrganisationCode: 'VELL-IN',
  c_codEnableAmount: 10_000,
  c_customerCarePhoneNumber: '1800 555 0100',
  c_zendeskContactUsURL: '/contact',
  c_alphaSizeArray: JSON.stringify(['XXS', 'XS', 'S', 'M', 'L', 'XL', 'XXL']),
};

export function baseStore(code: CountryCode): BaseStore {
  const { currency, languages, rate } = countries[code];
  const edition = editionOf(code);
  const features = Object.entries(featureSwitches).map(
    ([feature, places]): Feature => ({
      feature,
      enabled: places.includes(edition) || places.includes(code),
      ...(minimumAppVersions[feature] && { versionSupported: minimumAppVersions[feature] }),
    }),
  );
  return {
    name: `vell${code}BaseStore`,
    brand: 'vell',
    country: countryRecord(code),
    defaultCurrency: currencyRecord(code),
    defaultLanguage: { isocode: 'en' },
    languages: languages.map((isocode) => ({ isocode, name: languageNames.of(isocode) ?? isocode })),
    features,
    loyaltySystem: code === 'CA' ? 'NOT_APPLICABLE' : loyaltySystems[edition],
    // How the tills in stores identify members: by the number on their card or by e-mail address.
    ...(edition === 'europe' && { loyaltyConsumerId: code === 'GB' ? 'CRM_ID' : 'EMAIL' }),
    bazaarVoiceEnabled: edition !== 'india',
    applepayEnabled: edition !== 'india',
    ...(edition === 'america' && {
      afterPayConfig: { minimumAmount: 35, maximumAmount: 1000, currency },
    }),
    defaultDeliveryMode: { code: 'ground-net', omsShipCode: 'GRND' },
    avsFlag: edition === 'america',
    isSfsEligible: code === 'US' || edition === 'europe',
    saveCreditCardByDefault: false,
    giftWrapEnabled: edition === 'america',
    giftMessageWithoutGiftWrap: true,
    giftWrapPrice: 5 * Math.round(rate),
    orderThreshold: 2,
    ...(edition === 'europe' && { loyaltyThreshold: Math.round(50 * rate) }),
    availabilityCallLookup: true,
    makeReservation: 'LIMITED',
    sfsHfrQuantityLimit: 6,
    reservationDeliveryDaysConfig: 5,
    omsStoreCode: `VELL_${code}`,
    dcGroupQuantityConfig: 1,
    warehouses: [{ code: `DC_${code}` }],
    rejectedSfsPostcodes: { postcode: ['96*', '995*'] },
    ...(edition === 'india' && { sitePreferencesforAMAmarket: indianPreferences }),
  };
}
