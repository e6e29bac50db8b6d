/*
 * Draws one row for a prop: its label and description, and the control that edits it.
 * `PropertyControl` picks the control by the type in the prop's description, and all controls
 * share the same props. The value belongs to the caller: a control shows what it gets and reports
 * changes through `onChange`. The text field is the exception, because it keeps the typed text
 * itself.
 */
import type { ReactNode } from 'react';
import { Picker, Pressable, Slider, StyleSheet, Switch, TextInput, View } from '@/platform/ui';
import { type ArgType, type ControlType, Label, useTheme, WHITE } from '../lapis';

/**
 * `value` is `unknown` because one type serves all controls. Each control converts it to what its
 * input needs, with `String`, `Number` or a comparison.
 */
type ControlProps = { name: string; argType: ArgType; value: unknown; onChange: (value: unknown) => void };

/** Returns a number or a percentage, or undefined while the text is incomplete. */
const parseSize = (text: string) => {
  // The pattern covers the whole text, so `'12.5'` gives 12.5, while `'12.'`, `'-3'` and an empty
  // text match neither pattern and give `undefined`.
  if (/^\d+(\.\d+)?$/.test(text)) return Number(text);
  // A percentage stays a text: `'50%'` is returned as it is.
  return /^\d+(\.\d+)?%$/.test(text) ? text : undefined;
};

/**
 * This is a hook, so controls must call it on every render and not inside a condition. The theme
 * colours come last in the array and win over the fixed styles.
 */
function useInputStyle() {
  const { bg, fg, border } = useTheme().theme.color.form.active;
  return [styles.input, { backgroundColor: bg, color: fg, borderColor: border }];
}

/**
 * The picker works with texts, so options are converted for display. The change handler ignores
 * the text and looks up the option by its index, which keeps the type: an option 2 is shown as
 * `'2'` but reported as 2.
 */
function SelectControl({ name, argType, value, onChange }: ControlProps) {
  const look = useInputStyle();
  const options = argType.options ?? [];
  return (
    <Picker
      aria-label={name}
      selectedValue={String(value)}
      style={look}
      onValueChange={(_, index) => onChange(options[index])}
    >
      {options.map((option) => (
        <Picker.Item key={String(option)} label={String(option)} value={String(option)} />
      ))}
    </Picker>
  );
}

function RadioControl({ name, argType, value, onChange }: ControlProps) {
  const { active, selected } = useTheme().theme.color.solid.inverted;
  return (
    <View role="radiogroup" aria-label={name} style={styles.choices}>
      {argType.options?.map((option) => {
        // Compares the options themselves and not their texts, so a value `'2'` doesn't select an
        // option 2.
        const isChosen = option === value;
        return (
          <Pressable
            key={String(option)}
            role="radio"
            aria-checked={isChosen}
            style={[styles.choice, { borderColor: active.border }, isChosen && { backgroundColor: selected.bg }]}
            onPress={() => onChange(option)}
          >
            <Label fontSize="sm" color={isChosen ? selected.fg : undefined}>
              {String(option)}
            </Label>
          </Pressable>
        );
      })}
    </View>
  );
}

/** Returns the colours of a switch that is on, and of a switch that is off. */
const useSwitchColors = () => {
  const { active, disabled } = useTheme().theme.color.solid.brand;
  return { on: active.bg, off: disabled.bg };
};

/**
 * Anything but `true` shows as off, including a value that isn't set.
 */
function BooleanControl({ name, value, onChange }: ControlProps) {
  const { on, off } = useSwitchColors();
  return (
    <Switch
      aria-label={name}
      value={value === true}
      trackColor={{ true: on, false: off }}
      thumbColor={WHITE}
      // In browsers, the thumb of a switch that is on has its own colour, so this prop makes it white.
      {...{ activeThumbColor: WHITE }}
      onValueChange={onChange}
    />
  );
}

/**
 * `step` limits the slider to whole steps from the minimum, and the label beside it shows the
 * current value. The part of the track up to the thumb has the colour of a switch that is on.
 */
function RangeControl({ name, argType, value, onChange }: ControlProps) {
  const { on, off } = useSwitchColors();
  return (
    <View style={styles.range}>
      <Slider
        aria-label={name}
        minimumValue={argType.control.min}
        maximumValue={argType.control.max}
        minimumTrackTintColor={on}
        maximumTrackTintColor={off}
        thumbTintColor={on}
        step={1}
        value={Number(value)}
        style={styles.slider}
        onValueChange={onChange}
      />
      <Label fontSize="sm">{String(value)}</Label>
    </View>
  );
}

/**
 * Uses `defaultValue`, so the field keeps its own text. With `value`, a size that is `undefined`
 * for a moment would wipe out what was typed. In return, a later change of `value` from outside
 * doesn't show in the field.
 */
const TextControl = ({ name, value, onChange }: ControlProps) => (
  <TextInput aria-label={name} defaultValue={String(value ?? '')} style={useInputStyle()} onChangeText={onChange} />
);

/**
 * Takes `onChange` out of the props to put the parser in between. Typing 12.5 reports 1, 12,
 * `undefined` and then 12.5.
 */
const SizeControl = ({ onChange, ...props }: ControlProps) => (
  <TextControl {...props} onChange={(text) => onChange(parseSize(String(text)))} />
);

/**
 * The `Record` type makes the compiler ask for an entry when `ControlType` gains a member. Props
 * of the type `object` are edited as sizes.
 */
const controls: Record<ControlType, (props: ControlProps) => ReactNode> = {
  select: SelectControl,
  'inline-radio': RadioControl,
  boolean: BooleanControl,
  text: TextControl,
  range: RangeControl,
  object: SizeControl,
};

/** Shows a prop with its description, and the control that changes it. */
export function PropertyControl({ name, argType, ...props }: ControlProps) {
  // The name in the description wins over the key of the prop, and screen readers get the same
  // label as the visible row.
  const label = argType.name ?? name;
  // The capital letter matters: JSX treats a lower-case name as a built-in element.
  const Control = controls[argType.control.type];
  return (
    <View style={styles.property}>
      <View style={styles.texts}>
        <Label fontSize="sm" fontWeight="bold">
          {label}
        </Label>
        {Boolean(argType.description) && (
          <Label fontSize="sm" muted>
            {argType.description?.replaceAll('`', '')}
          </Label>
        )}
      </View>
      <Control name={label} argType={argType} {...props} />
    </View>
  );
}

/**
 * Text fields, pickers and sliders share the width 168, so they line up, and the texts take the
 * rest of the row.
 */
const styles = StyleSheet.create({
  property: { flexDirection: 'row', alignItems: 'center', gap: 16, minHeight: 44 },
  texts: { flex: 1 },
  input: { width: 168, minHeight: 44, paddingHorizontal: 10, borderWidth: 1, borderRadius: 4, fontSize: 16 },
  choices: { flexDirection: 'row' },
  choice: { minHeight: 44, justifyContent: 'center', paddingHorizontal: 12, borderWidth: 1 },
  range: { width: 168, flexDirection: 'row', alignItems: 'center', gap: 12 },
  slider: { flex: 1, height: 44 },
});
