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

/** What an edition keeps of a member, and how its form shows and changes it. */
export type PersonalInfo<Values> = {
  valuesOf: (member: Member) => Values;
  /** Of what the member can change: nobody could mend the rest. */
  rules: (tr: Texts, member: Member) => Schema;
  changeOf: (values: Values, member: Member) => MemberChange;
  /** For the greetings that marketing sends, which reads the day in UTC, wherever the phone is. */
  birthdayOf?: (member: Member) => Date | undefined;
};

/** Whoever has a new address signs in with it. Without that the app starts anew, for a guest. */
const askForNewSignIn = (componentId: string, email: string | undefined, toastMessage: string) =>
  showLoginScreen(componentId, { email, toastMessage, onLoggedIn: () => navDismissAll() }).catch(() =>
    runtime.hardRestart(),
  );

export function usePersonalInfo<Values extends FormikValues>(screen: ScreenProps, info: PersonalInfo<Values>) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const [initialValues] = useState(() => info.valuesOf(getState().user.data));
  const close = () => navDismissOrPop(screen).catch(ignore);

  return useForm<Values>({
    initialValues,
    validationSchema: () => info.rules(tr, getState().user.data),
    async onSubmit(values, form) {
      form.setStatus(undefined);
      if (isEqual(values, initialValues)) return void close();

      const change = info.changeOf(values, getState().user.data);
      const reply = await chainActionCreators()
        .user.saveUser(dispatch, change)
        .then(
          (saved) => ({ saved }),
          (failure: unknown) => form.setStatus(createAndLogVellsError(failure)),
        );
      if (!reply) return;
      const done = tr.string(trKeys.PersonalInformation.CHANGES_SAVED);
      if (!reply.saved) return void askForNewSignIn(screen.componentId, change.newUid, done).catch(ignore);
      const birthday = info.birthdayOf?.(reply.saved);
      if (birthday) identifyUserTraits(reply.saved.uid, { birthday });
      ToastNotification(done);
      close();
    },
  });
}
