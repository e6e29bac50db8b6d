import { useState } from 'react';
import { VellsClient } from '@/core/client';
import { createAndLogVellsError } from '@/core/errors';
import { goldLoopEnabled } from '@/core/featureFlags';
import { vellsDataSource } from '@/data';
import type { NewAccount } from '@/data/auth';
import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { useAppDispatch, useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { CheckboxField, SubmitButton, useForm } from '@/ui/forms';
import { LoginScreenStyles } from '@/ui/styles';
import { AccountForm } from '../form/AccountForm';
import { finishSignIn } from '../form/finishSignIn';
import { getValuesAfterFailure } from '../form/getValuesAfterFailure';
import { runAndLogFailure } from '../form/runAndLogFailure';
import { useScreenVisit } from '../form/useScreenVisit';
import { FormNotice } from '../notice/FormNotice';
import { continueAsMember, saveEmailOptIn } from './afterJoining';
import { CountryFields } from './CountryFields';
import { createEmptyAccount } from './createEmptyAccount';
import { FormHeader } from './FormHeader';
import { registrationRules } from './registrationRules';
import { SharedRegistrationFields } from './SharedRegistrationFields';
import type { CreateAccountProps } from './types';
import { useCancelOnClose } from './useCancelOnClose';

const testIds = automation.id.CreateAccountScreen;
const { Form, PreLogin } = trKeys;

const createInitialValues = () => ({
  ...createEmptyAccount(),
  // In Canada, new members must tick the box for marketing e-mails themselves.
  optIn: VellsClient.getInstance().getAppCountry() !== 'CA',
});

export function CreateAccountVKA(screen: CreateAccountProps) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const hasProgramme = useAppSelector(goldLoopEnabled);
  const skipCancel = useCancelOnClose(screen.onCancel);
  const [initialValues] = useState(createInitialValues);
  const [isRefused, setIsRefused] = useState(false);

  const getVisit = useScreenVisit();
  const formik = useForm({
    initialValues,
    validationSchema: () => registrationRules(tr),
    validateOnMount: true,
    async onSubmit(values, form) {
      form.setStatus(undefined);
      // The validation rules require country and language, so both are set.
      const account = values as NewAccount;
      const visit = getVisit();
      const reply = await vellsDataSource.auth.register(account, visit.cancelToken).catch((failure: unknown) => {
        const status = createAndLogVellsError(failure);
        form.resetForm({ values: getValuesAfterFailure(status, values, { ...values, newPassword: '' }), status });
        setIsRefused(true);
      });
      if (!reply) return;
      await runAndLogFailure('mailing list', () => saveEmailOptIn(dispatch, reply.customerId, account));
      const { username: email, birthday } = account;
      await finishSignIn({
        visit,
        member: { email, birthday, customerLoyaltyUser: 'signed up' },
        goOn() {
          skipCancel();
          return continueAsMember(dispatch, account, screen);
        },
      });
    },
  });

  return (
    <AccountForm
      formik={formik}
      inputAccessoryViewID="createAccount"
      contentContainerStyle={styles.content}
      // Scrolls to the error at the top of the form.
      isShouldToScrollUp={isRefused}
      resetIsShouldToScrollUp={() => setIsRefused(false)}
    >
      {hasProgramme && (
        <View style={[LoginScreenStyles.loyaltyLogo, styles.logo]}>
          <SvgRes.GoldLoopVertical aria-hidden />
        </View>
      )}
      <FormHeader title={tr.string(PreLogin.BANNER)} status={formik.status} />
      {hasProgramme && <Text style={styles.programme}>{tr.string(PreLogin.GOLD_LOOP_LOYALTY_PROGRAM)}</Text>}
      <CountryFields formik={formik} />
      <SharedRegistrationFields formik={formik} callout={tr.string(PreLogin.WHY_BIRTHDAY)} />
      <View style={styles.notice}>
        <FormNotice />
      </View>
      <CheckboxField
        formik={formik}
        fieldName="optIn"
        inline
        label={tr.string(PreLogin.SEND_ME_NEWS_AND_OFFERS)}
        automationId={testIds.OffersCheckBox}
      />
      <Text testID={testIds.AllFieldsRequired} style={styles.required}>
        {tr.string(Form.REQUIRED_FIELDS)}
      </Text>
      <SubmitButton formik={formik} title={tr.string(PreLogin.JOIN_NOW)} automationId={testIds.CreateAccountButton} />
    </AccountForm>
  );
}

const styles = StyleSheet.create({
  content: { paddingTop: 24, paddingBottom: 40 },
  logo: { marginBottom: 16 },
  programme: { ...typography.meta, textAlign: 'center', marginBottom: 16 },
  notice: { marginTop: 24, marginBottom: 16 },
  required: { ...typography.meta, color: palette.grey, marginTop: 24, marginBottom: 16 },
});
