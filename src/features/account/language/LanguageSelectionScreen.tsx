import { useEffect, useState } from 'react';
import { VellsClient } from '@/core/client';
import { getCountryArray } from '@/core/countries';
import { createAndLogVellsError } from '@/core/errors';
import { appGateIsCheckout } from '@/core/featureFlags';
import { navDismissOrPop } from '@/core/navigation';
import { appStorage } from '@/core/storage';
import { typography } from '@/design/theme';
import { type TextKey, trKeys, useTr } from '@/i18n';
import { ScrollView, StyleSheet, Text, View } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset } from '@/ui/controls';
import { ItemPickerStyles } from '@/ui/forms';
import { ScreenTheme, ScreenWrapper, type StyledScreenProps, withScreenStyle } from '@/ui/screen';
import { ToastNotification } from '@/ui/toast';
import { LocalePicker } from './LocalePicker';
import { getEditionCountries, getLocaleCode, getSupportedLocale, type Locale } from './locale';
import { saveLocale } from './saveLocale';

const { CountryAndLanguageScreen: ids, CreateAccountScreen: fieldIds } = automation.id;
const { Form, LanguageSelection: texts, PersonalInformation, Settings } = trKeys;

async function readStoredLocale() {
  const language = (await appStorage.language.getLanguage()).slice(0, 2).toUpperCase();
  const country = (await appStorage.country.getCountry()) || VellsClient.getInstance().getAppCountry();
  // When the app starts for the first time, it uses the phone's region, which can belong to another edition. Only this
  // screen can correct that, so the shopper must be able to choose a country.
  const isForeign = !getEditionCountries('en').some(({ isoCode }) => isoCode === country);
  const canSelectCountry =
    isForeign || appGateIsCheckout() || (await appStorage.gatedCheckout.getShouldPersistGatedCheckout());
  return { stored: { country, language }, canSelectCountry };
}

function LanguageSelection({ componentId, updateScreenStyle }: StyledScreenProps) {
  const tr = useTr();
  const isGuest = useAppSelector(({ user }) => !user.data.uid);
  const [settings, setSettings] = useState<Awaited<ReturnType<typeof readStoredLocale>>>();
  const [choice, setChoice] = useState<Locale>();
  const [isSaving, setIsSaving] = useState(false);

  useEffect(() => {
    void readStoredLocale().then((savedSettings) => {
      setSettings(savedSettings);
      setChoice(getSupportedLocale(savedSettings.stored.country, savedSettings.stored.language));
    });
  }, []);

  // Shows the texts of this screen in the chosen language, even before it is saved.
  const locale = choice && getLocaleCode(choice);
  const translate = (key: TextKey) => tr.string(key, { locale });
  const headerTitle = translate(Settings.COUNTRY_LANGUAGE);
  useEffect(() => updateScreenStyle({ headerTitle }), [headerTitle, updateScreenStyle]);

  if (!settings || !choice || !locale) return <ScreenWrapper />;
  const countries = getEditionCountries(locale);
  const country = getCountryArray(locale).find(({ isoCode }) => isoCode === choice.country);

  async function save({ stored }: { stored: Locale }, newLocale: Locale) {
    setIsSaving(true);
    const isNew = await saveLocale(stored, newLocale, isGuest).catch((error: unknown) => {
      createAndLogVellsError({ error, devNote: 'Error saving user changes' });
    });
    setIsSaving(false);
    if (isNew === undefined) return;
    if (isNew && !isGuest) ToastNotification(translate(PersonalInformation.CHANGES_SAVED));
    navDismissOrPop({ componentId, navTransitionType: 'showModal' }).catch(() => {});
  }

  return (
    <ScreenWrapper>
      <ScrollView contentContainerStyle={styles.content}>
        <Text role="heading" aria-level={2} testID={ids.ThroughThisYear} style={styles.title}>
          {translate(texts.CHOOSE_YOUR_SHIPPING_DESTINATION)}
        </Text>
        {settings.canSelectCountry && country ? (
          <LocalePicker
            label={translate(Form.COUNTRY)}
            items={countries}
            selected={choice.country}
            onChange={(isoCode) => setChoice(getSupportedLocale(isoCode, choice.language))}
            localeCode={locale}
            automationId={fieldIds.CountryInput}
          />
        ) : (
          <View>
            <Text testID={ids.EnrollmentCountry} style={ItemPickerStyles.labelPlaceHolder}>
              {translate(Form.COUNTRY)}
            </Text>
            <Text testID={fieldIds.CountryInput} style={typography.paragraph}>
              {country?.name}
            </Text>
          </View>
        )}
        {country && (
          <>
            <Text role="heading" aria-level={2} style={styles.title}>
              {translate(texts.CHOOSE_YOUR_LANGUAGE)}
            </Text>
            <LocalePicker
              key={choice.country}
              label={translate(Form.LANGUAGE)}
              items={country.languages}
              selected={choice.language}
              onChange={(language) => setChoice({ ...choice, language })}
              localeCode={locale}
              automationId={fieldIds.LanguageInput}
            />
          </>
        )}
      </ScrollView>
      <CTAButton
        preset={CTAButtonPreset.primary}
        title={translate(texts.SAVE)}
        automationId={ids.SaveButton}
        loading={isSaving}
        style={styles.save}
        onDebouncedPress={() => save(settings, choice)}
      />
    </ScreenWrapper>
  );
}

/** Lets the shopper choose the language of the app and the country to ship to. */
export const LanguageSelectionScreen = withScreenStyle(LanguageSelection, {
  theme: ScreenTheme.light,
  headerTitleScreen: Settings.COUNTRY_LANGUAGE,
});

const styles = StyleSheet.create({
  content: { paddingHorizontal: 30, paddingTop: 8, paddingBottom: 24 },
  title: { ...typography.header3, marginTop: 32, marginBottom: 8 },
  save: { marginHorizontal: 30, marginBottom: 36 },
});
