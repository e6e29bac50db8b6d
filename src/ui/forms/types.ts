/** What fields use of the form that `useForm` holds, whatever its values are. */
export type FormHandle = {
  readonly values: object;
  readonly errors: object;
  readonly touched: object;
  readonly status?: unknown;
  readonly isSubmitting: boolean;
  readonly submitCount: number;
  setFieldValue(name: string, value: unknown, shouldValidate?: boolean): unknown;
  /** For several at once. Takes them all, or a function that changes what the form holds now. */
  setValues(change: object): unknown;
  setFieldTouched(name: string, isTouched?: boolean, shouldValidate?: boolean): unknown;
  setStatus(status?: unknown): void;
};

/** What every field takes, whatever it looks like. */
export type FieldProps = {
  fieldName: string;
  formik: FormHandle;
  onFocus?: () => void;
  /** For fields that show more of the form than their own value. */
  updateOnOtherFieldsChange?: boolean;
};

export type FieldState = { value: unknown; error?: string; touched: boolean };

export function stateOf({ values, errors, touched }: FormHandle, name: string): FieldState {
  const error = (errors as Record<string, unknown>)[name];
  return {
    value: (values as Record<string, unknown>)[name],
    error: typeof error === 'string' && error ? error : undefined,
    touched: Boolean((touched as Record<string, unknown>)[name]),
  };
}
