import { type FormikConfig, type FormikValues, useFormik } from 'formik';
import { useOnlyOnce } from '@/core/waiting';
import { defaultFormikConfig } from './presets';

/** Every form of the app. It is sent once at a time: nothing locks the keyboard's own key while an answer is awaited. */
export function useForm<Values extends FormikValues>(config: FormikConfig<Values>) {
  const formik = useFormik<Values>({ ...defaultFormikConfig, ...config });
  const once = useOnlyOnce();
  return { ...formik, submitForm: () => once(formik.submitForm) };
}
