import { useState } from 'react';
import { isLoyaltyEnabled } from '@/core/appType';
import { createAndLogVellsError } from '@/core/errors';
import { isGoldLoopGlobal } from '@/core/featureFlags';
import { navDismissOrPop } from '@/core/navigation';
import { vkeDataSource } from '@/data';
import type { NewEuropeanAccount } from '@/data/vke/auth';
import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { type TextKey, trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { actionCreators, useAppDispatch, useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { CheckboxField, PickerField, SubmitButton, useForm } from '@/ui/forms';
import { LoginScreenStyles } from '@/ui/styles';
import { AccountForm } from '../form/AccountForm';
import { finishSignIn } from '../form/finishSignIn';
import { getValuesAfterFailure } from '../form/getValuesAfterFailure';
import { runAndLogFailure } from '../form/runAndLogFailure';
import { useScreenVisit } from '../form/useScreenVisit';
import { FormNotice } from '../notice/FormNotice';
import { saveEmailOptIn } from './afterJoining';
import { CountryFields } from './CountryFields';
import { createEmptyAccount } from './createEmptyAccount';
import { canSubscribeToEmails, europeanRegistrationRules } from './europeanRegistrationRules';
import { FormHeader } from './FormHeader';
import { SharedRegistrationFields } from './SharedRegistrationFields';
import type { CreateAccountProps } from './types';
import { useCancelOnClose } from './useCancelOnClose';
import { useEuropeanShopSettings } from './useEuropeanShopSettings';

const testIds = automation.id.CreateAccountScreen;
const { Form, FormPrivacy, PreLogin } = trKeys;

const createInitialValues = () => ({
  ...createEmptyAccount(),
  gender: '',
  optIn: false,
  loyaltyRequired: isGoldLoopGlobal() || isLoyaltyEnabled(),
});

const genders = [Form.FEMALE, Form.MALE, Form.PREFER_NOT_TO_SAY];
const identity = (gender: TextKey) => gender;

export function CreateAccountVKE(screen: CreateAccountProps) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const isGlobal = useAppSelector(isGoldLoopGlobal);
  const hasProgramme = useAppSelector(isLoyaltyEnabled);
  const [initialValues] = useState(createInitialValues);
  const [isRefused, setIsRefused] = useState(false);
  const skipCancel = useCancelOnClose(screen.onCancel);
  const getVisit = useScreenVisit();

  async function goOn() {
    skipCancel();
    const isOwnPage = screen.navTransitionType === 'push' && !screen.shouldNotPop;
    if (screen.dismissOnCreated || isOwnPage) await navDismissOrPop(screen).catch(() => {});
    await screen.onAccountCreated?.();
  }

  const formik = useForm({
    initialValues,
    validationSchema: () => europeanRegistrationRules(tr, isGlobal),
    validateOnMount: true,
    async onSubmit(values, form) {
      form.setStatus(undefined);
      // The validation rules require country and language, so both are set.
      const account = values as NewEuropeanAccount;
      const visit = getVisit();
      const reply = await vkeDataSource.auth.register(account, visit.cancelToken).catch((failure: unknown) => {
        const status = createAndLogVellsError(failure);
        form.resetForm({
          values: getValuesAfterFailure(status, values, { ...values, username: '', newPassword: '' }),
          status,
        });
        setIsRefused(true);
      });
      if (!reply) return;
      const { username: email, birthday = '' } = account;
      await runAndLogFailure('mailing list', () => saveEmailOptIn(dispatch, reply.customerId, account));
      // Because of this flag, the welcome screen of the global loyalty programme opens once the member data is loaded.
      actionCreators.appGlobal.firstTimeUser(dispatch, true);
      // The analytics event needs only month and year, so the day is removed.
      const member = { email, birthday: birthday.slice(3), customerLoyaltyUser: 'signed up' } as const;
      await finishSignIn({ visit, member, goOn });
    },
  });
  const { commerceEnabled, isAsking, changeCountry } = useEuropeanShopSettings(formik);
  const gender = tr.string(Form.GENDER);

  return (
    <AccountForm
      formik={formik}
      inputAccessoryViewID="createAccount"
      contentContainerStyle={styles.content}
      // Scrolls to the error at the top of the form.
      isShouldToScrollUp={isRefused}
      resetIsShouldToScrollUp={() => setIsRefused(false)}
    >
      {(isGlobal || hasProgramme) && (
        <View style={[LoginScreenStyles.loyaltyLogo, styles.logo]}>
          <SvgRes.GoldLoopVertical aria-hidden />
        </View>
      )}
      <FormHeader title={tr.string(PreLogin.BANNER)} status={formik.status} />
      <CountryFields formik={formik} onCountryChange={changeCountry} />
      <SharedRegistrationFields
        formik={formik}
        callout={tr.string(PreLogin.WHY_BIRTHDAY_AND_GENDER)}
        isBirthdayRequired
      />
      {!isGlobal && (
        <PickerField
          formik={formik}
          fieldName="gender"
          label={`${gender}*`}
          fieldTitle={gender}
          showPickerAsKeyboard
          withKeyboardOptions
          items={genders}
          keyExtractor={identity}
          labelExtractor={(key) => tr.string(key)}
          valueExtractor={identity}
          automationId={testIds.GenderInput}
        />
      )}
      <Text testID={testIds.AllFieldsRequired} style={styles.required}>
        {tr.string(Form.REQUIRED_FIELDS)}
      </Text>
      <View style={styles.notice}>
        <FormNotice commerceEnabled={commerceEnabled} />
      </View>
      <CheckboxField
        formik={formik}
        fieldName="optIn"
        inline
        disabled={!canSubscribeToEmails(tr, formik.values.birthday, isGlobal)}
        label={tr.string(FormPrivacy.INFORMATION)}
        automationId={testIds.OffersCheckBox}
      />
      <SubmitButton
        formik={formik}
        title={tr.string(FormPrivacy.CREATE_ACCOUNT)}
        automationId={testIds.CreateAccountButton}
        // The button shows a spinner until the shop settings of the chosen country are loaded, because the registration
        // depends on them.
        loading={isAsking}
        style={styles.submit}
      />
    </AccountForm>
  );
}

const styles = StyleSheet.create({
  content: { paddingTop: 24, paddingBottom: 40 },
  logo: { marginBottom: 16 },
  required: { ...typography.meta, color: palette.grey, marginTop: 24 },
  notice: { marginVertical: 16 },
  submit: { marginTop: 24 },
});
