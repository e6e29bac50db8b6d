import { type ComponentType, memo, type Ref, use, useLayoutEffect, useRef } from 'react';
import type { FieldHandle } from '@/ui/controls';
import { FormNavContext } from './navigation';
import { type FieldProps, getFieldState } from './types';

type Options = {
  /** Leaves the field out when the focus moves from field to field. */
  skipFocus?: boolean;
  /** For fields without a text input: takes the focus from the previous field, so that its keyboard closes. */
  forceBlurPreviousField?: boolean;
};

function getShownValues({ formik, fieldName }: FieldProps) {
  const { value, error, touched } = getFieldState(formik, fieldName);
  return [value, error, touched, formik.isSubmitting, formik.status];
}

/**
 * With each typed letter, all fields get a new `formik`. A field is redrawn only if something that it shows has
 * changed.
 */
function isUnchanged(before: FieldProps, after: FieldProps) {
  const names = Object.keys({ ...before, ...after }) as (keyof FieldProps)[];
  if (names.some((name) => name !== 'formik' && !Object.is(before[name], after[name]))) return false;
  if (before.formik === after.formik) return true;
  if (after.updateOnOtherFieldsChange) return false;
  const [old, now] = [getShownValues(before), getShownValues(after)];
  return old.every((value, at) => Object.is(value, now[at]));
}

type FieldComponent<Props> = ComponentType<Props & { ref?: Ref<FieldHandle> }>;

function Field<Props extends FieldProps>({
  Input,
  props,
  skipFocus,
  forceBlurPreviousField,
}: Required<Options> & { Input: FieldComponent<Props>; props: Props }) {
  const { fieldName, onFocus } = props;
  const { round, fieldsChanged, addFieldRef, removeFieldRef, setFocusedFieldIndex } = use(FormNavContext);
  const field = useRef<FieldHandle>(null);

  useLayoutEffect(() => {
    if (skipFocus) return;
    fieldsChanged();
    return fieldsChanged;
  }, [skipFocus, fieldsChanged]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: fields register again whenever `round` changes
  useLayoutEffect(() => {
    if (skipFocus) return;
    addFieldRef(fieldName, field);
    return () => removeFieldRef(fieldName);
  }, [skipFocus, fieldName, round, addFieldRef, removeFieldRef]);

  const focused = () => {
    setFocusedFieldIndex(fieldName, forceBlurPreviousField);
    onFocus?.();
  };
  return <Input {...props} ref={field} onFocus={focused} />;
}

/** Makes an input a field of the surrounding `FormWrapper`, so that the focus can move to it from other fields. */
export function withFieldWrapper<Props extends FieldProps>(
  Component: FieldComponent<Props>,
  { skipFocus = false, forceBlurPreviousField = false }: Options = {},
) {
  const Input = memo(Component, isUnchanged) as unknown as FieldComponent<Props>;
  return (props: Props) => <Field {...{ Input, props, skipFocus, forceBlurPreviousField }} />;
}
