import { useState } from 'react';
import { ignore } from '@/core/ignore';
import { getLocaleLanguage } from '@/core/language';
import { navPush } from '@/core/navigation';
import { appStorage } from '@/core/storage';
import { saveCountryToLocalStorage } from '@/data/savedLocale';
import { SvgRes } from '@/design/resources';
import { typography } from '@/design/theme';
import { env } from '@/env';
import { trKeys, useTr } from '@/i18n';
import { ScrollView, StyleSheet, Text, View } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset } from '@/ui/controls';
import { ScreenTheme, ScreenWrapper, withScreenStyle } from '@/ui/screen';
import { ToastNotification } from '@/ui/toast';
import { trackSignInInteraction } from '../analytics';
import { LocalePicker } from './LocalePicker';
import { getEditionCountries, getSupportedLocale } from './locale';

const testIds = automation.id.CountryAndLanguageScreen;
const { Form, PreLogin } = trKeys;

type Props = { componentId: string; onLoggedIn?: () => void; country?: { isoCode?: string } };

function SetLoginCountryLanguage({ componentId, onLoggedIn, country: initialCountry }: Props) {
  const tr = useTr();
  const locale = tr.currentLocale();
  const countries = getEditionCountries(locale);
  const [choice, setChoice] = useState(() =>
    getSupportedLocale(initialCountry?.isoCode || env.app.vells.countryCode, getLocaleLanguage().toUpperCase()),
  );
  const country = countries.find(({ isoCode }) => isoCode === choice.country);

  function chooseLanguage(language: string) {
    setChoice({ ...choice, language });
    // Saves the language at once, because the next steps of the start-up use it.
    void appStorage.language.setLanguage(language.toLowerCase());
  }

  async function confirm() {
    if (!country) return ToastNotification(tr.string(PreLogin.COUNTRY_LANGUAGE_SELECT));
    await saveCountryToLocalStorage(country.isoCode).catch(ignore);
    await navPush(componentId, { name: 'IntroScreen', passProps: { onLoggedIn } }).then(
      () => trackSignInInteraction('Login'),
      ignore,
    );
  }

  return (
    <ScreenWrapper>
      <ScrollView contentContainerStyle={styles.page}>
        <SvgRes.VellRed aria-hidden width={120} height={55} style={styles.logo} />
        <Text role="heading" style={styles.title}>
          {tr.string(PreLogin.COUNTRY_LANGUAGE)}
        </Text>
        <Text style={styles.text}>{tr.string(PreLogin.COUNTRY_LANGUAGE_SELECT)}</Text>
        {country && (
          <View style={styles.pickers}>
            <LocalePicker
              label={tr.string(Form.COUNTRY)}
              items={countries}
              selected={choice.country}
              onChange={(isoCode) => setChoice(getSupportedLocale(isoCode, choice.language))}
              localeCode={locale}
              automationId={testIds.CountryInput}
            />
            <LocalePicker
              key={choice.country}
              label={tr.string(Form.LANGUAGE)}
              items={country.languages}
              selected={choice.language}
              onChange={chooseLanguage}
              localeCode={locale}
              automationId={testIds.LanguageInput}
            />
          </View>
        )}
      </ScrollView>
      <CTAButton
        preset={CTAButtonPreset.primary}
        title={tr.string(PreLogin.CONFIRM)}
        automationId={testIds.ConfirmButton}
        style={styles.confirm}
        onDebouncedPress={confirm}
      />
    </ScreenWrapper>
  );
}

/** The first screen in India on Android, as long as no country is stored. */
export const LoginCountryLanguageScreen = withScreenStyle(SetLoginCountryLanguage, {
  theme: ScreenTheme.light,
  accessibilityHeaderTitle: PreLogin.COUNTRY_LANGUAGE,
});

const styles = StyleSheet.create({
  page: { paddingHorizontal: 30, paddingTop: 40, paddingBottom: 24 },
  logo: { alignSelf: 'center' },
  title: { ...typography.header3, textAlign: 'center', marginTop: 32 },
  text: { ...typography.meta, textAlign: 'center', marginTop: 8, marginBottom: 24 },
  pickers: { gap: 16 },
  confirm: { marginHorizontal: 30, marginBottom: 36 },
});
