import pickBy from 'lodash/pickBy';

export type ControlType = 'select' | 'inline-radio' | 'boolean' | 'text' | 'range' | 'object';
type Control = { type: ControlType; min?: number; max?: number };
type Summary = { summary?: unknown; detail?: string };
type ArgTable = { type?: Summary; defaultValue?: Summary | string };

type ArgDescription<Value> = {
  name?: string;
  description?: string;
  table?: ArgTable;
  options?: readonly Value[];
  control: Control;
};

/** Describes a property of a component in the component catalogue, and the control that changes it. */
export type ArgType<Value = unknown> = ArgDescription<Value> & { defaultValue?: Value };

/** The parts of a description that a page of the catalogue can override. `type` is the type of the control. */
export type ArgOverrides<Value> = Omit<ArgType<Value>, 'control'> & { control?: Partial<Control>; type?: ControlType };

const quoteText = (value: unknown) => (typeof value === 'string' ? `"${value}"` : value);

/** Returns the description of one property, with the overrides applied. */
function describeProp<Value, Key extends string>(
  key: Key,
  defaults: ArgType<Value>,
  overrides: ArgOverrides<Value> = {},
) {
  const { control, table, type, ...rest } = overrides;
  const argType = { name: key, ...defaults, ...pickBy(rest, (value) => value !== undefined) };
  const kind = type ?? defaults.control.type;
  const described: ArgType<Value> = {
    ...argType,
    table: {
      type: { summary: argType.options?.join('|') ?? kind },
      defaultValue: { summary: quoteText(argType.defaultValue) },
      ...defaults.table,
      ...table,
    },
    control: { ...defaults.control, type: kind, ...control },
  };
  return { [key]: described } as Record<Key, ArgType<Value>>;
}

/** `Value` is inferred from the options, not from the default value. */
type ArgDefaults<Value> = ArgDescription<Value> & { defaultValue?: NoInfer<Value> };

/**
 * Returns a function that describes a property of a component. If a component uses another name for the property, pass
 * that name as `key`.
 */
export const createArgsFactory =
  <Value, Name extends string>(name: Name, defaults: ArgDefaults<Value> | ((key: string) => ArgDefaults<Value>)) =>
  <Key extends string = Name>(overrides?: ArgOverrides<Value>, key: Key | Name = name) =>
    describeProp(key as Key, typeof defaults === 'function' ? defaults(key) : defaults, overrides);

/** Returns a function that describes a property with the same name on all components. */
export const createArgsFactoryWithFixedName =
  <Value, Name extends string>(name: Name, defaults: ArgDefaults<Value>) =>
  (overrides?: ArgOverrides<Value>) =>
    describeProp(name, defaults, overrides);
