import { type FormikConfig, type FormikValues, useFormik } from 'formik';
import { useSingleFlight } from '@/core/waiting';
import { showErrorPopup, useUnsavedChanges } from '@/ui/popups';
import { useStillHere } from '@/ui/screen/useStillHere';
import { defaultFormikConfig } from './presets';

/**
 * Every form of the app. It is sent once at a time: nothing locks the keyboard's own key while an answer is awaited. Its
 * status is the failure that it shows; whoever has left it by then reads that where he is.
 */
export function useForm<Values extends FormikValues>({ onSubmit, ...config }: FormikConfig<Values>) {
  const isStillHere = useStillHere();
  const telling = (show: (status?: unknown) => void) => (status?: unknown) => {
    show(status);
    if (status && !isStillHere()) void showErrorPopup(status);
  };
  const formik = useFormik<Values>({
    ...defaultFormikConfig,
    ...config,
    onSubmit: (values, form) => onSubmit(values, { ...form, setStatus: telling(form.setStatus) }),
  });
  useUnsavedChanges(formik.dirty);
  const once = useSingleFlight();
  return { ...formik, setStatus: telling(formik.setStatus), submitForm: () => once(formik.submitForm) };
}
