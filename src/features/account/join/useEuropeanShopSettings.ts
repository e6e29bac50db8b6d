import { useRef, useState } from 'react';
import type { Country, Language } from '@/core/countries';
import { appGateIsCheckout } from '@/core/featureFlags';
import { languageSupported } from '@/core/language';
import { vkeDataSource } from '@/data';
import { saveLanguageToLocalStorage } from '@/data/savedLocale';
import type { BaseStore } from '@/records/baseStore';
import type { FormHandle } from '@/ui/forms';

export const hasGlobalProgramme = ({ loyaltySystem }: Partial<BaseStore>) => loyaltySystem === 'GOLDLOOP_GLOBAL';
export const canShopInApp = ({ features }: Partial<BaseStore>) =>
  features?.some(({ feature, enabled }) => feature === 'app_commerce' && enabled) ?? false;

type Values = { language: Language | '' };

/**
 * Loads the shop settings of the European country that the shopper chooses. They decide whether the account joins the
 * global loyalty programme, which terms the form shows, and which languages are available.
 */
export function useEuropeanShopSettings(formik: FormHandle & { values: Values }) {
  const [commerceEnabled, setCommerceEnabled] = useState<boolean | undefined>(() => appGateIsCheckout() || undefined);
  const [isAsking, setIsAsking] = useState(false);
  const latest = useRef('');

  async function change({ isoCode, languages }: Country, language: Language | '') {
    latest.current = isoCode;
    const store = await vkeDataSource.misc.fetchBaseStore({ isoCode });
    // If the shopper has chosen another country in the meantime, these settings are out of date.
    if (latest.current !== isoCode) return;
    setCommerceEnabled(canShopInApp(store));
    const isSpoken =
      language &&
      languages.some((spoken) => spoken.isoCode === language.isoCode) &&
      languageSupported(language.isoCode, store);
    const isForeign = language && !isSpoken;
    formik.setValues((now: Values) => ({
      ...now,
      loyaltyRequired: hasGlobalProgramme(store),
      ...(isForeign && now.language === language && { language: '' }),
    }));
    if (isForeign) await saveLanguageToLocalStorage('EN', isoCode);
  }

  async function changeCountry(country: Country) {
    setIsAsking(true);
    await change(country, formik.values.language).catch(() => {});
    if (latest.current === country.isoCode) setIsAsking(false);
  }

  return { commerceEnabled, isAsking, changeCountry };
}
