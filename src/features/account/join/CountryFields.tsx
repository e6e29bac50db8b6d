import { type Country, countryArray, type Language } from '@/core/countries';
import { appGateIsCheckout } from '@/core/featureFlags';
import { saveLanguageToLocalStorage } from '@/data/savedLocale';
import { palette, typography } from '@/design/theme';
import { appRegion } from '@/env';
import { trKeys, useTr } from '@/i18n';
import { announce } from '@/platform/device';
import { StyleSheet, Text, View } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { type FormHandle, ItemPickerStyles, PickerField } from '@/ui/forms';

const testIds = automation.id.CreateAccountScreen;
const { Form } = trKeys;

type Values = { country: Country | ''; language: Language | '' };

const getIsoCode = ({ isoCode }: Country | Language) => isoCode;
const getZoneIdentifier = ({ zoneIdentifier }: Country) => zoneIdentifier;

/**
 * Shown instead of the country picker in countries where guests can shop, because these guests have already chosen
 * their country.
 */
const FixedCountry = ({ name, label }: { name: string; label: string }) => (
  <View style={styles.fixedCountry}>
    <Text style={ItemPickerStyles.labelPlaceHolder}>{label}</Text>
    <Text style={styles.country}>{name}</Text>
  </View>
);

type Props = {
  formik: FormHandle & { values: Values };
  /** Replaces the default handler, which clears the language when the country changes. */
  onCountryChange?: (country: Country) => void;
};

export function CountryFields({ formik, onCountryChange }: Props) {
  const tr = useTr();
  const isCountryFixed = useAppSelector(appGateIsCheckout);
  const { country } = formik.values;
  const nameOf = ({ trKey }: Country | Language) => tr.string(trKey);
  const [countryLabel, languageLabel] = [tr.string(Form.COUNTRY), tr.string(Form.LANGUAGE)];

  function countryPickerChanged(newCountry: Country | '') {
    if (!newCountry) return;
    const isOther = country && country.isoCode !== newCountry.isoCode;
    if (!isOther || onCountryChange) announce(nameOf(newCountry));
    if (onCountryChange) return onCountryChange(newCountry);
    if (!isOther) return;
    // Clears the language and shows the error of the empty field. Screen readers read this error, so the code above
    // does not announce the new country.
    formik.setFieldTouched('language', true, false);
    formik.setFieldValue('language', '');
    // In Canada, new members must tick the box for marketing e-mails themselves.
    if (newCountry.isoCode === 'CA') formik.setFieldValue('optIn', false);
  }

  function languagePickerChanged(language: Language | '') {
    if (language && country) saveLanguageToLocalStorage(language.isoCode, country.isoCode).catch(() => {});
  }

  return (
    <>
      {isCountryFixed ? (
        <FixedCountry name={country && nameOf(country)} label={countryLabel} />
      ) : (
        <PickerField
          formik={formik}
          fieldName="country"
          label={`${countryLabel}*`}
          fieldTitle={countryLabel}
          showPickerAsKeyboard
          withKeyboardOptions
          items={countryArray.filter(({ region }) => region === appRegion)}
          keyExtractor={getIsoCode}
          labelExtractor={nameOf}
          valueExtractor={getZoneIdentifier}
          onChangePicker={countryPickerChanged}
          automationId={testIds.CountryInput}
        />
      )}
      <PickerField
        // Resets the picker when the country changes.
        key={country ? country.isoCode : undefined}
        formik={formik}
        fieldName="language"
        label={`${languageLabel}*`}
        fieldTitle={languageLabel}
        showPickerAsKeyboard
        withKeyboardOptions
        items={country ? country.languages : []}
        keyExtractor={getIsoCode}
        labelExtractor={nameOf}
        valueExtractor={getIsoCode}
        onChangePicker={languagePickerChanged}
        automationId={testIds.LanguageInput}
      />
    </>
  );
}

const styles = StyleSheet.create({
  fixedCountry: { minHeight: 57, justifyContent: 'flex-end', marginBottom: 12 },
  country: { ...typography.paragraph, color: palette.grey },
});
