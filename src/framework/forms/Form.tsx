import isEqual from 'lodash/isEqual';
import mapValues from 'lodash/mapValues';
import { type ComponentType, type Ref, useId, useImperativeHandle, useLayoutEffect, useRef, useState } from 'react';
import { type StyleProp, type TextInputInstance, type TextInputProps, View, type ViewStyle } from '@/platform/ui';
import { CheckboxField, type FieldConfig, type FieldProps, type FieldStyles, TextField } from './FormField';
import { FormLabelPosition } from './FormLabelPosition';
import type { FieldKind, FieldValue, FormValue } from './fieldKinds';

/** The options of a field, together with all props of a text input. */
export type FieldOptions = TextInputProps & {
  label?: string;
  /** The error text, or a function that returns it. The function receives the values of all fields. */
  error?: string | ((value: FormValue) => string);
  /** Converts the typed text before the form stores it. An empty result counts as an empty field. */
  updateValue?: (text: string) => string;
  /** A component that renders the field instead of the standard one. Only templates use `config`. */
  template?: ComponentType<FieldProps>;
  config?: FieldConfig;
  stylesheet?: FieldStyles;
};

export type FieldHandle = {
  /** The text input, for example to focus it. Null for a checkbox. */
  input: TextInputInstance | null;
  /** Checks the value, and shows or removes the field's error. */
  validate(): { isValid: boolean };
  setError(hasError: boolean): void;
};

export type FormHandle = {
  /** Marks all invalid fields, and focuses the first one. */
  validate(): { isValid: boolean };
  /** Returns the values of all fields. If a field is invalid, marks the invalid fields and returns undefined. */
  getValue(): FormValue | undefined;
  getComponent(name: string): FieldHandle | undefined;
};

export type FormProps = {
  /** The fields, in the order in which they are shown. */
  fieldsTypes: Record<string, FieldKind>;
  fieldsOptions?: Record<string, FieldOptions>;
  fieldsStyleConfig?: FieldStyles;
  labelPosition?: FormLabelPosition;
  /** The initial values. If they change later, the new ones replace what the shopper has typed. */
  value?: FormValue;
  onChange?(value: FormValue): void;
  /** Called when the return key of a field with the `returnKeyType` "go" is pressed. */
  onGo?(): void;
  validateOnBlur?: boolean;
  style?: StyleProp<ViewStyle>;
  ref?: Ref<FormHandle>;
};

const noValues: FormValue = {};

/** Returns the value of a field. For a checkbox that was never pressed, returns false and not undefined. */
const readFieldValue = ({ isCheckbox }: FieldKind, value: FieldValue) => (isCheckbox ? value === true : value);

/** Draws fields, and returns their values only if all of them are valid. */
export function Form(props: FormProps) {
  const { fieldsTypes, fieldsOptions = {}, fieldsStyleConfig, value: passedValues = noValues } = props;
  const { onChange, onGo, validateOnBlur, style, ref } = props;
  const [values, setValues] = useState(passedValues);
  const [lastPassedValues, setLastPassedValues] = useState(passedValues);
  const [marked, setMarked] = useState<Record<string, boolean>>({});
  // Autofill changes several fields before the next render. Until then `values` is outdated, so this ref keeps the
  // newest values.
  const latest = useRef(values);
  const inputs = useRef<Record<string, TextInputInstance | null>>({});
  const id = useId();

  if (!isEqual(passedValues, lastPassedValues)) {
    setLastPassedValues(passedValues);
    setValues(passedValues);
  }
  useLayoutEffect(() => {
    latest.current = values;
  }, [values]);

  const names = Object.keys(fieldsTypes);
  const isFieldValid = (name: string, values: FormValue) => fieldsTypes[name]?.accepts(values[name], values) ?? false;
  const mark = (names: string[], isMarked: (name: string) => boolean) =>
    setMarked((marked) => ({ ...marked, ...Object.fromEntries(names.map((name) => [name, isMarked(name)])) }));

  function check(names: string[]) {
    const values = latest.current;
    mark(names, (name) => !isFieldValid(name, values));
    return { isValid: names.every((name) => isFieldValid(name, values)) };
  }

  function checkAll() {
    const firstWrong = names.find((name) => !isFieldValid(name, latest.current));
    if (firstWrong !== undefined) inputs.current[firstWrong]?.focus();
    return check(names);
  }

  function change(changed: string, value: FieldValue) {
    const before = latest.current;
    const next = { ...before, [changed]: value };
    latest.current = next;
    setValues(next);
    // An error disappears as soon as the value is valid, but no new error appears during typing.
    const correctedNames = names.filter(
      (name) => isFieldValid(name, next) && (name === changed || !isFieldValid(name, before)),
    );
    mark(correctedNames, () => false);
    onChange?.(next);
  }

  useImperativeHandle(ref, () => ({
    validate: checkAll,
    getValue: () =>
      checkAll().isValid
        ? mapValues(fieldsTypes, (kind, name) => readFieldValue(kind, latest.current[name]))
        : undefined,
    getComponent: (name) =>
      fieldsTypes[name] && {
        input: inputs.current[name] ?? null,
        validate: () => check([name]),
        setError: (hasError) => mark([name], () => hasError),
      },
  }));

  const labelPosition =
    Object.values(FormLabelPosition).find((position) => position === props.labelPosition) ?? FormLabelPosition.Inline;
  return (
    <View style={style}>
      {Object.entries(fieldsTypes).map(([name, kind]) => {
        const { label, error, updateValue, template, config, stylesheet, ...inputOptions } = fieldsOptions[name] ?? {};
        const input = { ...kind.input, ...inputOptions };
        const Field = template ?? (kind.isCheckbox ? CheckboxField : TextField);
        const text = typeof error === 'function' ? error : () => error ?? kind.message?.(values[name]);
        return (
          <Field
            key={name}
            id={`${id}${name}`}
            label={label}
            labelPosition={labelPosition}
            value={values[name]}
            onChange={(value) =>
              change(name, updateValue && typeof value === 'string' ? updateValue(value) || undefined : value)
            }
            onBlur={() => validateOnBlur && check([name])}
            hasError={marked[name] ?? false}
            error={marked[name] ? text(values) : undefined}
            styles={{ ...fieldsStyleConfig, ...stylesheet }}
            input={input.returnKeyType === 'go' ? { onSubmitEditing: onGo, ...input } : input}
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
