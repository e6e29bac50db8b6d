import { getGlobalProperties } from '@/core/analytics';
import { sendNamedEvent } from '@/core/analytics/send';
import { VellsClient } from '@/core/client';
import { navShowModal } from '@/core/navigation';
import { type TextKey, tr, trKeys } from '@/i18n';

const { Settings, DYNAMIC_LINKS: pages, Returns } = trKeys;

type LinkTarget = { title: TextKey; address: TextKey };
const termsAndConditions = { title: Settings.TERMS_CONDITIONS, address: pages.TERMS_AND_CONDITIONS };
const helpTarget = { title: Settings.HELP_FAQ, address: pages.HELP };

/** Pages of the brand and its service providers that screens link to. */
const linkTargets = {
  PRIVACY: { title: Settings.PRIVACY_POLICY, address: pages.PRIVACY_POLICY },
  TERMS_AND_CONDITIONS: termsAndConditions,
  TERMS_OF_USE: { title: trKeys.TermsOfUse.TITLE, address: pages.TERMS_OF_USE },
  TERMS: termsAndConditions,
  UNSUBSCRIBE: { title: Settings.HELP_FAQ, address: pages.UNSUBSCRIBE },
  SEE_THE_LATEST: { title: trKeys.Intro.SEE_THE_LATEST, address: trKeys.Links.SEE_LATEST_LINK },
  HELP: helpTarget,
  RETURNS: { title: Returns.RETURNS_AND_EXCHANGES, address: trKeys.Links.RETURNS_LINK },
  EXCHANGE_BY_MAIL: { title: Returns.EXCHANGE_BY_MAIL, address: trKeys.Links.RETURNS_LINK },
  RETURN_BY_MAIL: { title: Returns.RETURN_BY_MAIL, address: trKeys.Links.RETURNS_LINK },
  LEARN_MORE: { title: trKeys.ProductList.LEARN_MORE, address: trKeys.Links.LEARN_MORE_LINK },
  SIZE_GUIDE_LINK: { title: trKeys.SizeGuide.TITLE, address: trKeys.Links.SIZE_GUIDE_LINK },
  PARTICIPATING_STORES: { title: trKeys.SpendCoins.PARTICIPATING_STORES, address: pages.PARTICIPATING_STORES },
  BOPIS_FAQ: { title: Settings.HELP_FAQ, address: pages.BOPIS_FAQ },
  RETURNS_MERAK: { title: trKeys.ExchangeReturns.EASY_RETURN_TITLE, address: pages.RETURN_URL },
  CONTACT_US: { title: trKeys.CONTACT_US.CONTACT_US, address: pages.CONTACT_US },
  FIND_STORES: { title: trKeys.HOME_ACTIONS.FIND_A_STORE, address: pages.FIND_STORES },
  OPT_OUT: { title: Settings.HEADER_LINK, address: pages.OPT_OUT },
} satisfies Record<string, LinkTarget>;

export type SiteLink = keyof typeof linkTargets;

/** Maps each name to itself, so that callers can write `Links.HELP`. */
export const Links = Object.fromEntries(Object.keys(linkTargets).map((name) => [name, name])) as {
  readonly [Name in SiteLink]: Name;
};

type Options = { useLanguageOnly?: boolean; useLowerCaseValues?: boolean };

const getClient = VellsClient.getInstance;
const getUserLanguage = () => getClient().getUserLanguage().slice(0, 2);

/** Returns the address for the shopper's country and language. The sites have only English pages for Czech shoppers. */
export function getLocalizedLink(address: TextKey, { useLanguageOnly, useLowerCaseValues }: Options = {}): string {
  const country = getClient().getAppCountry();
  const isCzech = country === 'CZ' && getUserLanguage().toUpperCase() === 'CS';
  const language = useLanguageOnly ? getUserLanguage() : getClient().getLanguageCode();
  const values = { country, language: isCzech ? 'en' : language };
  if (!useLowerCaseValues) return tr.string(address, values);
  return tr.string(address, { country: country.toLowerCase(), language: values.language.toLowerCase() });
}

/**
 * Returns the props with which the web view opens the page. The help pages use their own language codes, see
 * `getHelpFaqLanguage`.
 */
export function getWebViewProps(link: SiteLink, options?: Options) {
  const { title, address } = linkTargets[link];
  const url =
    link === 'HELP'
      ? tr.string(address, { country: getClient().getAppCountry(), language: getHelpFaqLanguage() })
      : getLocalizedLink(address, options);
  return { url, headerTitle: tr.string(title) };
}

/** Returns a press handler that opens the page. */
export const goToLink =
  (link: SiteLink, options?: Options, hideCountrySelector = false) =>
  (): void => {
    const passProps = { ...getWebViewProps(link, options), hideCountrySelector };
    navShowModal({ name: 'WebViewScreen', passProps }).catch(() => {});
  };

/** Returns the help centre's code for country and language, such as "en-us". */
export function getHelpFaqLanguage(): string {
  const appCountry = getClient().getAppCountry().toLowerCase();
  const appLanguage = getUserLanguage().toLowerCase();
  const country = appCountry === 'cz' ? 'ch' : appCountry;
  const language = appLanguage === 'cs' ? 'en' : appLanguage;
  return ['de', 'fr'].includes(country) && language === 'en' ? country : `${language}-${country}`;
}

export function trackAccountSettingsNavigation(_screenPart: string, link_id: string): void {
  sendNamedEvent('Navigation Click', { ...getGlobalProperties(), link_id });
}
