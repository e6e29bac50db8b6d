import { type FormikConfig, type FormikValues, useFormik } from 'formik';
import { useEffect } from 'react';
import { useSingleFlight } from '@/core/waiting';
import { useTr } from '@/i18n';
import { showErrorPopup, useUnsavedChanges } from '@/ui/popups';
import { useStillHere } from '@/ui/screen/useStillHere';
import { defaultFormikConfig } from './presets';

/**
 * Creates a form. It submits only once at a time, because the keyboard's return key still works while the app waits for
 * the server. `status` is the error that the form shows. If the shopper has already left the form, the error opens in a
 * popup.
 */
export function useForm<Values extends FormikValues>({ onSubmit, ...config }: FormikConfig<Values>) {
  const isStillHere = useStillHere();
  const withErrorPopup = (show: (status?: unknown) => void) => (status?: unknown) => {
    show(status);
    if (status && !isStillHere()) void showErrorPopup(status);
  };
  const formik = useFormik<Values>({
    ...defaultFormikConfig,
    ...config,
    onSubmit: (values, form) => onSubmit(values, { ...form, setStatus: withErrorPopup(form.setStatus) }),
  });
  const { validateForm, values } = formik;
  const locale = useTr().currentLocale();
  // The form does not check itself after a reset. And if a password manager fills two fields at once, the form checks
  // each of them with the old value of the other. After a change of the language, its messages are still in the old one.
  // biome-ignore lint/correctness/useExhaustiveDependencies: with `isValid`, this would remove a server's error about a field
  useEffect(() => {
    if (config.validateOnMount || !formik.isValid) void validateForm(values);
  }, [config.validateOnMount, validateForm, values, locale]);
  useUnsavedChanges(formik.dirty);
  const runOnce = useSingleFlight();
  return { ...formik, setStatus: withErrorPopup(formik.setStatus), submitForm: () => runOnce(formik.submitForm) };
}
