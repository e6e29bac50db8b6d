import { type ComponentType, memo, type Ref, use, useLayoutEffect, useRef } from 'react';
import type { FieldHandle } from '@/ui/controls';
import { FormNavContext } from './navigation';
import { type FieldProps, stateOf } from './types';

type Options = {
  /** Leaves the field out of the way from one field to the next. */
  skipFocus?: boolean;
  /** For fields without an input of their own: the keyboard of the field before goes. */
  forceBlurPreviousField?: boolean;
};

function shownOf({ formik, fieldName }: FieldProps) {
  const { value, error, touched } = stateOf(formik, fieldName);
  return [value, error, touched, formik.isSubmitting, formik.status];
}

/** Typing changes the form's handle with every letter; a field is drawn again only for what it shows itself. */
function showsTheSame(before: FieldProps, after: FieldProps) {
  const names = Object.keys({ ...before, ...after }) as (keyof FieldProps)[];
  if (names.some((name) => name !== 'formik' && !Object.is(before[name], after[name]))) return false;
  if (before.formik === after.formik) return true;
  if (after.updateOnOtherFieldsChange) return false;
  const [old, now] = [shownOf(before), shownOf(after)];
  return old.every((value, at) => Object.is(value, now[at]));
}

type Wrapped<Props> = ComponentType<Props & { ref?: Ref<FieldHandle> }>;

function Field<Props extends FieldProps>({
  Input,
  props,
  skipFocus,
  forceBlurPreviousField,
}: Required<Options> & { Input: Wrapped<Props>; props: Props }) {
  const { fieldName, onFocus } = props;
  const { round, fieldsChanged, addFieldRef, removeFieldRef, setFocusedFieldIndex } = use(FormNavContext);
  const field = useRef<FieldHandle>(null);

  useLayoutEffect(() => {
    if (skipFocus) return;
    fieldsChanged();
    return fieldsChanged;
  }, [skipFocus, fieldsChanged]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each round is a new registration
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

/** Makes an input a field of the form around it: it takes part in the way from field to field. */
export function withFieldWrapper<Props extends FieldProps>(
  Component: Wrapped<Props>,
  { skipFocus = false, forceBlurPreviousField = false }: Options = {},
) {
  const Input = memo(Component, showsTheSame) as unknown as Wrapped<Props>;
  return (props: Props) => <Field {...{ Input, props, skipFocus, forceBlurPreviousField }} />;
}
