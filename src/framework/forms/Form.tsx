import { type ComponentType, type Ref, useImperativeHandle, useRef, useState } from 'react';
import { type TextInputInstance, type TextInputProps, View } from '@/platform/ui';
import { CheckboxField, type FieldProps, type FieldStyles, FormLabelPosition, TextField } from './FormField';
import type { FieldKind, FieldValue } from './kinds';

export type FormValue = Record<string, FieldValue>;

/** Beside these, everything that a text input takes. */
export type FieldOptions = TextInputProps & {
  label?: string;
  /** Asked for while the form is drawn. */
  error?: string | ((value: FormValue) => string);
  /** Draws the field in place of the plain input; `config` is for its eyes only. */
  template?: ComponentType<FieldProps>;
  config?: unknown;
  stylesheet?: FieldStyles;
};

export type FieldHandle = {
  /** What can take the focus; a checkbox has none. */
  input: TextInputInstance | null;
  /** Asks the kind of the field and marks it accordingly. */
  validate(): { isValid: boolean };
  setError(hasError: boolean): void;
};

export type FormHandle = {
  /** Marks every field that fails. */
  validate(): { isValid: boolean };
  /** Nothing while any field fails; those are marked. */
  getValue(): FormValue | undefined;
  getComponent(name: string): FieldHandle | undefined;
};

export type FormProps = {
  /** The fields in the order in which they are drawn. */
  fieldsTypes: Record<string, FieldKind>;
  fieldsOptions?: Record<string, FieldOptions>;
  fieldsStyleConfig?: FieldStyles;
  labelPosition?: FormLabelPosition;
  /** A new record replaces what was typed. */
  value?: FormValue;
  onChange?(value: FormValue): void;
  validateOnBlur?: boolean;
  ref?: Ref<FormHandle>;
};

const nothing: FormValue = {};

/** Draws a record of typed fields and hands out their values once all of them are right. */
export function Form(props: FormProps) {
  const { fieldsTypes, fieldsOptions = {}, fieldsStyleConfig, labelPosition = FormLabelPosition.Inline } = props;
  const { value: given = nothing, onChange, validateOnBlur, ref } = props;
  const [values, setValues] = useState(given);
  const [lastGiven, setLastGiven] = useState(given);
  const [marked, setMarked] = useState<Record<string, boolean>>({});
  const inputs = useRef<Record<string, TextInputInstance | null>>({});

  if (given !== lastGiven) {
    setLastGiven(given);
    setValues(given);
  }

  const mark = (marks: Record<string, boolean>) => setMarked((marked) => ({ ...marked, ...marks }));

  function check(names: string[]) {
    const marks = names.map((name) => [name, !fieldsTypes[name]?.accepts(values[name])] as const);
    mark(Object.fromEntries(marks));
    return { isValid: marks.every(([, fails]) => !fails) };
  }

  function change(name: string, kind: FieldKind, value: FieldValue) {
    const next = { ...values, [name]: value };
    setValues(next);
    // A complaint goes as soon as it is met, but none comes up while somebody is typing.
    if (kind.accepts(value)) mark({ [name]: false });
    onChange?.(next);
  }

  useImperativeHandle(ref, () => {
    const names = Object.keys(fieldsTypes);
    return {
      validate: () => check(names),
      getValue: () =>
        check(names).isValid ? Object.fromEntries(names.map((name) => [name, values[name]])) : undefined,
      getComponent: (name) =>
        fieldsTypes[name] && {
          input: inputs.current[name] ?? null,
          validate: () => check([name]),
          setError: (hasError) => mark({ [name]: hasError }),
        },
    };
  });

  return (
    <View>
      {Object.entries(fieldsTypes).map(([name, kind]) => {
        const { label, error, template, config, stylesheet, ...input } = fieldsOptions[name] ?? {};
        const Field = template ?? (kind.isCheckbox ? CheckboxField : TextField);
        const hasError = marked[name] ?? false;
        const text = typeof error === 'function' ? error : () => error ?? kind.message?.(values[name]);
        return (
          <Field
            key={name}
            label={label}
            labelPosition={labelPosition}
            value={values[name]}
            onChange={(value) => change(name, kind, value)}
            onBlur={() => validateOnBlur && check([name])}
            hasError={hasError}
            error={hasError ? text(values) : undefined}
            styles={{ ...fieldsStyleConfig, ...stylesheet }}
            input={input}
            inputRef={(input) => {
              inputs.current[name] = input;
            }}
            config={config}
          />
        );
      })}
    </View>
  );
}
