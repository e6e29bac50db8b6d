/*
 * Keeps one value for each described prop and passes them all to `children`, which draws the
 * component on the stand. A control reports a new value through `onChange`. It's merged into the
 * state, and the next render hands it to both the component and the control.
 */
import mapValues from 'lodash/mapValues';
import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from '@/platform/ui';
import { type ArgType, Heading, useTheme } from '../lapis';
import { PropertyControl } from './controls';

/**
 * Takes the value type out of each description, so an `ArgType` of `boolean` gives `children` a
 * `boolean`.
 */
type Values<Args> = { [Key in keyof Args]: Args[Key] extends ArgType<infer Value> ? Value : never };
type Props<Args> = {
  /** The descriptions of the component's props. */
  args: Args;
  children: (values: Values<Args>) => ReactNode;
};

/** Shows a component, and below it controls for its props. */
export function Playground<Args extends Record<string, ArgType>>({ args, children }: Props<Args>) {
  const { border } = useTheme().theme.color.muted.default.pressed;
  // The function runs on the first render only, so a later change of `args` doesn't reset the
  // values. `mapValues` with a property name picks that property from each entry: `{ h: {
  // defaultValue: 3 } }` becomes `{ h: 3 }`.
  const [values, setValues] = useState<Record<string, unknown>>(() => mapValues(args, 'defaultValue'));
  return (
    <View style={[styles.playground, { borderColor: border }]}>
      {/* The cast is safe, because each control only returns values that its description allows. */}
      <View style={[styles.stand, { borderColor: border }]}>{children(values as Values<Args>)}</View>
      <View style={styles.controls}>
        <Heading fontSize="h5">Properties</Heading>
        {Object.entries(args).map(([name, argType]) => (
          <PropertyControl
            key={name}
            name={name}
            argType={argType}
            value={values[name]}
            onChange={(value) => setValues((current) => ({ ...current, [name]: value }))}
          />
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  playground: { marginBottom: 16, borderWidth: 1, borderRadius: 8, overflow: 'hidden' },
  stand: { minHeight: 96, justifyContent: 'center', padding: 16, borderBottomWidth: 1 },
  controls: { padding: 16, gap: 12 },
});
