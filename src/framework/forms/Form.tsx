import isEqual from 'lodash/isEqual';
import mapValues from 'lodash/mapValues';
import { type ComponentType, type Ref, useId, useImperativeHandle, useLayoutEffect, useRef, useState } from 'react';
import { type StyleProp, type TextInputInstance, type TextInputProps, View, type ViewStyle } from '@/platform/ui';
import { CheckboxField, type FieldConfig, type FieldProps, type FieldStyles, TextField } from './FormField';
import { FormLabelPosition } from './FormLabelPosition';
import type { FieldKind, FieldValue, FormValue } from './kinds';

/** Beside these, everything that a text input takes. */
export type FieldOptions = TextInputProps & {
  label?: string;
  /** Asked for while the form is drawn. */
  error?: string | ((value: FormValue) => string);
  /** What the form keeps of a text that is typed. */
  updateValue?: (text: string) => string;
  /** Draws the field in place of the plain input; `config` is for its eyes only. */
  template?: ComponentType<FieldProps>;
  config?: FieldConfig;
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
  /** Marks every field that fails, and leads to the first. */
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
  /** Other values than before replace what was typed. */
  value?: FormValue;
  onChange?(value: FormValue): void;
  /** A return key that says "go" was pressed. */
  onGo?(): void;
  validateOnBlur?: boolean;
  style?: StyleProp<ViewStyle>;
  ref?: Ref<FormHandle>;
};

const nothing: FormValue = {};

/** A box that nobody has touched says no. */
const read = ({ isCheckbox }: FieldKind, value: FieldValue) => (isCheckbox ? value === true : value);

/** Draws a record of typed fields and hands out their values once all of them are right. */
export function Form(props: FormProps) {
  const { fieldsTypes, fieldsOptions = {}, fieldsStyleConfig, value: given = nothing } = props;
  const { onChange, onGo, validateOnBlur, style, ref } = props;
  const [values, setValues] = useState(given);
  const [lastGiven, setLastGiven] = useState(given);
  const [marked, setMarked] = useState<Record<string, boolean>>({});
  // Phones fill in several fields at once, before the form is drawn again.
  const latest = useRef(values);
  const inputs = useRef<Record<string, TextInputInstance | null>>({});
  const id = useId();

  if (!isEqual(given, lastGiven)) {
    setLastGiven(given);
    setValues(given);
  }
  useLayoutEffect(() => {
    latest.current = values;
  }, [values]);

  const names = Object.keys(fieldsTypes);
  const isRight = (name: string, values: FormValue) => fieldsTypes[name]?.accepts(values[name], values) ?? false;
  const mark = (names: string[], isMarked: (name: string) => boolean) =>
    setMarked((marked) => ({ ...marked, ...Object.fromEntries(names.map((name) => [name, isMarked(name)])) }));

  function check(names: string[]) {
    const values = latest.current;
    mark(names, (name) => !isRight(name, values));
    return { isValid: names.every((name) => isRight(name, values)) };
  }

  function checkAll() {
    const firstWrong = names.find((name) => !isRight(name, latest.current));
    if (firstWrong !== undefined) inputs.current[firstWrong]?.focus();
    return check(names);
  }

  function change(changed: string, value: FieldValue) {
    const before = latest.current;
    const next = { ...before, [changed]: value };
    latest.current = next;
    setValues(next);
    // A complaint goes as soon as it is met, but none comes up while somebody is typing.
    const met = names.filter((name) => isRight(name, next) && (name === changed || !isRight(name, before)));
    mark(met, () => false);
    onChange?.(next);
  }

  useImperativeHandle(ref, () => ({
    validate: checkAll,
    getValue: () =>
      checkAll().isValid ? mapValues(fieldsTypes, (kind, name) => read(kind, latest.current[name])) : undefined,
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
        const { label, error, updateValue, template, config, stylesheet, ...own } = fieldsOptions[name] ?? {};
        const input = { ...kind.input, ...own };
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
