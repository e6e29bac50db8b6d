import { createAndLogVellsError, type VellsException } from '@/core/errors';
import { vellsDataSource } from '@/data';
import { trKeys, useTr } from '@/i18n';
import { useForm } from '@/ui/forms';
import { finishSignIn } from '../form/finishSignIn';
import { getValuesAfterFailure } from '../form/getValuesAfterFailure';
import { useScreenVisit } from '../form/useScreenVisit';
import type { LoginValues } from './LoginForm';
import { loginRules } from './loginRules';

type Options = {
  /** Continues the caller's task after the login. */
  goOn: () => unknown;
  email?: string;
  onSubmit?: (email: string) => unknown;
  /**
   * Called if the login was refused. `error` is missing if the account exists in the customer database but not in the
   * shop.
   */
  onRefused?: (email: string, error?: VellsException) => void;
  /** Whether the form keeps the e-mail address when it clears a refused password. */
  keepsEmail?: boolean;
};

/** The state of the login form in all editions. */
export function useLogin({ goOn, email: initialEmail = '', onSubmit, onRefused, keepsEmail = true }: Options) {
  const tr = useTr();
  const getVisit = useScreenVisit();
  return useForm<LoginValues>({
    initialValues: { username: initialEmail, password: '' },
    validationSchema: () => loginRules(tr),
    validateOnMount: true,
    async onSubmit(values, form) {
      const { username: email } = values;
      form.setStatus(undefined);
      await onSubmit?.(email);
      const visit = getVisit();
      const reply = await vellsDataSource.auth.login(values, visit.cancelToken).catch((failure: unknown) => {
        const error = createAndLogVellsError(failure);
        const emptied = { username: keepsEmail ? email : '', password: '' };
        form.resetForm({ values: getValuesAfterFailure(error, values, emptied), status: error });
        onRefused?.(email, error);
      });
      if (reply?.CrmId) {
        form.setStatus({ uiMessage: tr.string(trKeys.Error.INVALID_USERNAME_PASSWORD_VKE) });
        onRefused?.(email);
      } else if (reply) await finishSignIn({ visit, member: { email, customerLoyaltyUser: 'logged in' }, goOn });
    },
  });
}
