import pickBy from 'lodash/pickBy';

export type ControlType = 'select' | 'inline-radio' | 'boolean' | 'text' | 'range' | 'object';
type Control = { type: ControlType; min?: number; max?: number };
type Summary = { summary?: unknown; detail?: string };
type Table = { type?: Summary; defaultValue?: Summary | string };

type Choice<Value> = {
  name?: string;
  description?: string;
  table?: Table;
  options?: readonly Value[];
  control: Control;
};

/** Describes a property of a component in the component catalogue, and the control that changes it. */
export type ArgType<Value = unknown> = Choice<Value> & { defaultValue?: Value };

/** The parts of a description that a page of the catalogue can override. `type` is the type of the control. */
export type ArgOverrides<Value> = Omit<ArgType<Value>, 'control'> & { control?: Partial<Control>; type?: ControlType };

const quoted = (value: unknown) => (typeof value === 'string' ? `"${value}"` : value);

/** Returns the description of one property, with the overrides applied. */
function describeProp<Value, Key extends string>(key: Key, own: ArgType<Value>, overrides: ArgOverrides<Value> = {}) {
  const { control, table, type, ...rest } = overrides;
  const argType = { name: key, ...own, ...pickBy(rest, (value) => value !== undefined) };
  const kind = type ?? own.control.type;
  const described: ArgType<Value> = {
    ...argType,
    table: {
      type: { summary: argType.options?.join('|') ?? kind },
      defaultValue: { summary: quoted(argType.defaultValue) },
      ...own.table,
      ...table,
    },
    control: { ...own.control, type: kind, ...control },
  };
  return { [key]: described } as Record<Key, ArgType<Value>>;
}

/** `Value` is inferred from the options, not from the default value. */
type Own<Value> = Choice<Value> & { defaultValue?: NoInfer<Value> };

/** Returns a function that describes a property. `key` is its name on components that use another name. */
export const createArgs =
  <Value, Name extends string>(name: Name, own: Own<Value> | ((key: string) => Own<Value>)) =>
  <Key extends string = Name>(overrides?: ArgOverrides<Value>, key: Key | Name = name) =>
    describeProp(key as Key, typeof own === 'function' ? own(key) : own, overrides);

/** Returns a function that describes a property with the same name on all components. */
export const createFixedArgs =
  <Value, Name extends string>(name: Name, own: Own<Value>) =>
  (overrides?: ArgOverrides<Value>) =>
    describeProp(name, own, overrides);
