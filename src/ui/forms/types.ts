/** The part of `useForm`'s result that fields need. It does not depend on the types of the form's values. */
export type FormHandle = {
  readonly values: object;
  readonly errors: object;
  readonly touched: object;
  readonly status?: unknown;
  readonly isSubmitting: boolean;
  readonly submitCount: number;
  setFieldValue(name: string, value: unknown, shouldValidate?: boolean): unknown;
  /**
   * Sets several values at once. Takes an object with all values, or a function that gets the current values and
   * returns the new ones.
   */
  setValues(change: object): unknown;
  setFieldTouched(name: string, isTouched?: boolean, shouldValidate?: boolean): unknown;
  setStatus(status?: unknown): void;
};

export type FieldProps = {
  fieldName: string;
  formik: FormHandle;
  onFocus?: () => void;
  /** For fields that also show other values of the form. They are redrawn when any value changes. */
  updateOnOtherFieldsChange?: boolean;
};

export type FieldState = { value: unknown; error?: string; touched: boolean };

export function getFieldState({ values, errors, touched }: FormHandle, name: string): FieldState {
  const error = (errors as Record<string, unknown>)[name];
  return {
    value: (values as Record<string, unknown>)[name],
    error: typeof error === 'string' && error ? error : undefined,
    touched: Boolean((touched as Record<string, unknown>)[name]),
  };
}
