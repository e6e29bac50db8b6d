import { useSyncExternalStore } from 'react';
import { appRegion, env, getRegionData, webAddress } from '@/env';
import { enUS } from './enUS';
import { translationAssets } from './keel';
import { keysOf } from './keys';
import { translations } from './tables';
import { createTranslator } from './translator';

export type { TextKey } from './keys';
export type { Price, Texts } from './translator';

/** How a sentence names a site: also those on this machine read like a shop's. */
const domain = (site: string) =>
  site.replace(/^https?:\/\/(www\.)?/, '').replace(/\.localhost(:\d+)?$/, '.vells.example');

/** Placeholders that the settings of the build fill in every text. */
function settings() {
  const { contactUs, happyReturnsDomain, helpURL, narVarReturnDomain, webPages } = env.app;
  return {
    mainSite: webPages.mainSite,
    shopDomain: domain(webPages.mainSite),
    indiaSite: webPages.indiaSite,
    indiaDomain: domain(webPages.indiaSite),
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

/** For code that looks texts up anew each time. Components call `useTr`, or they keep the old language. */
export const tr = createTranslator(settings);

const english = new Map([['en', () => enUS]]);
const frameworkEnglish = new Map([['en', () => translationAssets.en.keys]]);
tr.addTranslations(() => frameworkEnglish);
tr.addTranslations(() => english);
tr.addTranslations(() => getRegionData(translations, appRegion));

export const trKeys = keysOf(enUS);
export const translationKeys = keysOf(translationAssets.en.keys);

function subscribe(listener: () => void) {
  tr.addLocaleListener(listener);
  return () => tr.removeLocaleListener(listener);
}

/**
 * The texts for a component, drawn again in the new language after each change, with its state kept. The compiler
 * caches what is looked up on the imported `tr`, so functions called while drawing take the texts as an argument.
 */
export const useTr = () => useSyncExternalStore(subscribe, tr.current, tr.current);
