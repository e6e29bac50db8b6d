import type { FormikValues } from 'formik';
import isEqual from 'lodash/isEqual';
import { useState } from 'react';
import { identifyUserTraits } from '@/core/analytics/account';
import { createAndLogVellsError } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { type NavTransitionType, navDismissAll, navDismissOrPop } from '@/core/navigation';
import { runtime } from '@/core/runtime';
import { showLoginScreen } from '@/data/loginModal';
import type { MemberChange } from '@/data/user';
import { type Texts, trKeys, useTr } from '@/i18n';
import type { Schema } from '@/platform/forms';
import type { User } from '@/records/user';
import { chainActionCreators, getState, useAppDispatch } from '@/store';
import { useForm } from '@/ui/forms';
import { ToastNotification } from '@/ui/toast';

export type Member = Partial<User>;
export type ScreenProps = { componentId: string; navTransitionType?: NavTransitionType };

/** How the form of an edition shows, checks and changes the member's record. */
export type PersonalInfoEdition<Values> = {
  toFormValues: (member: Member) => Values;
  /** Checks only fields that the member can change, because errors in other fields could not be corrected. */
  rules: (tr: Texts, member: Member) => Schema;
  toMemberChange: (values: Values, member: Member) => MemberChange;
  /**
   * Returns the birthday, so that the marketing service can send greetings. It is a date in UTC, because the service
   * reads the day in UTC.
   */
  birthdayOf?: (member: Member) => Date | undefined;
};

/**
 * After a change of the e-mail address, the member must log in with the new one. If the member declines, the app
 * restarts in guest mode.
 */
const askForNewSignIn = (componentId: string, email: string | undefined, toastMessage: string) =>
  showLoginScreen(componentId, { email, toastMessage, onLoggedIn: () => navDismissAll() }).catch(() =>
    runtime.hardRestart(),
  );

export function usePersonalInfo<Values extends FormikValues>(screen: ScreenProps, info: PersonalInfoEdition<Values>) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const [initialValues] = useState(() => info.toFormValues(getState().user.data));
  const close = () => navDismissOrPop(screen).catch(ignore);

  return useForm<Values>({
    initialValues,
    validationSchema: () => info.rules(tr, getState().user.data),
    async onSubmit(values, form) {
      form.setStatus(undefined);
      if (isEqual(values, initialValues)) return void close();

      const change = info.toMemberChange(values, getState().user.data);
      const reply = await chainActionCreators()
        .user.saveUser(dispatch, change)
        .then(
          (saved) => ({ saved }),
          (failure: unknown) => form.setStatus(createAndLogVellsError(failure)),
        );
      if (!reply) return;
      const message = tr.string(trKeys.PersonalInformation.CHANGES_SAVED);
      if (!reply.saved) return void askForNewSignIn(screen.componentId, change.newUid, message).catch(ignore);
      const birthday = info.birthdayOf?.(reply.saved);
      if (birthday) identifyUserTraits(reply.saved.uid, { birthday });
      ToastNotification(message);
      close();
    },
  });
}
