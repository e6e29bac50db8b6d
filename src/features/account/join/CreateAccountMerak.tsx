import { useState } from 'react';
import { createAndLogVellsError } from '@/core/errors';
import { navDismissOrPop } from '@/core/navigation';
import { merakDataSource } from '@/data';
import type { NewIndianAccount } from '@/data/merak/auth';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { SubmitButton, useForm } from '@/ui/forms';
import { AccountForm } from '../form/AccountForm';
import { finishSignIn } from '../form/finishSignIn';
import { getValuesAfterFailure } from '../form/getValuesAfterFailure';
import { useScreenVisit } from '../form/useScreenVisit';
import { FormNotice } from '../notice/FormNotice';
import { FormHeader } from './FormHeader';
import { indianRegistrationRules, toBackEndAccount } from './merakAccount';
import { SharedRegistrationFields } from './SharedRegistrationFields';
import type { CreateAccountProps } from './types';
import { useCancelOnClose } from './useCancelOnClose';

const testIds = automation.id.CreateAccountScreen;
const { Form, PreLogin } = trKeys;

const initialValues: Required<NewIndianAccount> = {
  firstName: '',
  lastName: '',
  username: '',
  newPassword: '',
  birthday: '',
  phone: '',
  optIn: true,
};

export function CreateAccountMerak(screen: CreateAccountProps) {
  const tr = useTr();
  const skipCancel = useCancelOnClose(screen.onCancel);
  const [isRefused, setIsRefused] = useState(false);

  const getVisit = useScreenVisit();
  const formik = useForm({
    initialValues,
    validationSchema: () => indianRegistrationRules(tr),
    validateOnMount: true,
    async onSubmit(values, form) {
      form.setStatus(undefined);
      const visit = getVisit();
      const reply = await merakDataSource.auth
        .register(toBackEndAccount(values), visit.cancelToken)
        .catch((failure: unknown) => {
          const status = createAndLogVellsError(failure);
          form.resetForm({ values: getValuesAfterFailure(status, values, { ...values, newPassword: '' }), status });
          setIsRefused(true);
        });
      if (!reply) return;
      await finishSignIn({
        visit,
        // The analytics event needs only month and year, so the day is removed.
        member: { email: values.username, birthday: values.birthday.slice(3), customerLoyaltyUser: 'signed up' },
        async goOn() {
          skipCancel();
          if (screen.dismissOnCreated) await navDismissOrPop(screen).catch(() => {});
          await screen.onAccountCreated?.(values);
        },
      });
    },
  });

  return (
    <AccountForm
      formik={formik}
      inputAccessoryViewID="createAccount"
      contentContainerStyle={styles.content}
      isShouldToScrollUp={isRefused}
      resetIsShouldToScrollUp={() => setIsRefused(false)}
    >
      <FormHeader title={tr.string(PreLogin.BANNER)} status={formik.status} />
      <SharedRegistrationFields formik={formik} withPhone hasFullBirthday />
      <Text testID={testIds.AllFieldsRequired} style={styles.required}>
        {tr.string(Form.REQUIRED_FIELDS)}
      </Text>
      <View style={styles.notice}>
        <FormNotice />
      </View>
      <SubmitButton formik={formik} title={tr.string(PreLogin.JOIN_NOW)} automationId={testIds.CreateAccountButton} />
    </AccountForm>
  );
}

const styles = StyleSheet.create({
  content: { paddingTop: 24, paddingBottom: 40 },
  required: { ...typography.meta, color: palette.grey, marginTop: 24 },
  notice: { marginVertical: 16 },
});
