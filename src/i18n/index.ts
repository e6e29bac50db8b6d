import { useSyncExternalStore } from 'react';
import { appRegion, env, getRegionData, webAddress } from '@/env';
import { enUS } from './enUS';
import { translationAssets } from './keel';
import { createTextKeys } from './keys';
import { translations } from './tables';
import { createTranslator } from './translator';

export type { TextKey } from './keys';
export type { Price, Texts } from './translator';

/** Returns the domain for use in a sentence. Local sites get a public domain instead. */
const toPublicDomain = (site: string) =>
  site.replace(/^https?:\/\/(www\.)?/, '').replace(/\.localhost(:\d+)?$/, '.vells.example');

/** Placeholders that any text may contain, with their values from the build's settings. */
function getSharedPlaceholders() {
  const { contactUs, happyReturnsDomain, helpURL, narVarReturnDomain, webPages } = env.app;
  return {
    mainSite: webPages.mainSite,
    shopDomain: toPublicDomain(webPages.mainSite),
    indiaSite: webPages.indiaSite,
    indiaDomain: toPublicDomain(webPages.indiaSite),
    countrySite: webPages.countrySite,
    knowledgeBase: webPages.knowledgeBase,
    webChat: webPages.webChat,
    feedbackForm: webPages.feedbackForm,
    giftCardHelp: webPages.giftCardHelp,
    helpURL,
    returnsPortal: webAddress(narVarReturnDomain),
    dropOffPortal: webAddress(`{{env}}.${happyReturnsDomain}`),
    servicePhone: contactUs.servicePhone,
    grievanceEmail: contactUs.grievanceEmail,
    grievanceAddress: contactUs.grievanceAddress,
  };
}

/**
 * Looks up texts in the current language. Components must call `useTr` instead. Otherwise, they still show the old
 * language after a change.
 */
export const tr = createTranslator(getSharedPlaceholders);

const englishTables = new Map([['en', () => enUS]]);
const frameworkTables = new Map([['en', () => translationAssets.en.keys]]);
tr.addTranslations(() => frameworkTables);
tr.addTranslations(() => englishTables);
tr.addTranslations(() => getRegionData(translations, appRegion));

export const trKeys = createTextKeys(enUS);
export const translationKeys = createTextKeys(translationAssets.en.keys);

function subscribeToLocale(listener: () => void) {
  tr.addLocaleListener(listener);
  return () => tr.removeLocaleListener(listener);
}

/**
 * Returns the texts for a component. When the language changes, the component renders again and keeps its state. React
 * Compiler caches what a component reads from the imported `tr`, so functions that are called during rendering must get
 * the texts as an argument.
 */
export const useTr = () => useSyncExternalStore(subscribeToLocale, tr.current, tr.current);
