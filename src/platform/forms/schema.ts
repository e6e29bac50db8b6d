type Values = Record<string, unknown>;
/** Gives the message of a failure. The text of an empty field is absent. */
type Rule = { isRequired?: boolean; check(text: string | undefined, values: Values): string | undefined };
type Settings = { rules: Rule[]; label?: string; trims?: boolean };

// Messages carry the place of the field's name as written here; it is filled when the message is given.
const namePlace = '$' + '{path}';

/** What rules say that bring no message of their own. Whoever draws forms puts the shopper's language in its place. */
export const usualMessages = {
  invalid: () => `${namePlace} is invalid`,
  required: () => `${namePlace} is a required field`,
};

/**
 * The rules of one text field. They are asked in the order in which they were added, and the first failure gives the
 * message. Every call makes a new chain, so presets can be extended.
 */
export class Chain {
  constructor(private readonly settings: Settings = { rules: [] }) {}

  private change(settings: Partial<Settings>): Chain {
    return new Chain({ ...this.settings, ...settings });
  }

  private add(rule: Rule): Chain {
    return this.change({ rules: [...this.settings.rules, rule] });
  }

  /** Patterns and lengths let an empty field pass. */
  matches(pattern: RegExp, message = usualMessages.invalid()): Chain {
    return this.test('pattern', message, (text) => text === undefined || text.search(pattern) >= 0);
  }

  min(length: number, message = usualMessages.invalid()): Chain {
    return this.test('min', message, (text) => text === undefined || text.length >= length);
  }

  max(length: number, message = usualMessages.invalid()): Chain {
    return this.test('max', message, (text) => text === undefined || text.length <= length);
  }

  email(message = usualMessages.invalid()): Chain {
    return this.matches(/^[^\s@]+@[^\s@.]+(\.[^\s@.]+)+$/, message);
  }

  /** Takes the place of an earlier `required`. */
  required(message = usualMessages.required()): Chain {
    return this.notRequired().add({ isRequired: true, check: (text) => (text === undefined ? message : undefined) });
  }

  notRequired(): Chain {
    return this.change({ rules: this.settings.rules.filter((rule) => !rule.isRequired) });
  }

  /** Also asked for an empty field. */
  test(_name: string, message: string, passes: (text: string | undefined) => boolean): Chain {
    return this.add({ check: (text) => (passes(text) ? undefined : message) });
  }

  /** Rules that depend on another field: `choose` gets its value and an empty chain to put them in. */
  when(sibling: string, choose: (value: unknown, rules: Chain) => Chain): Chain {
    return this.add({ check: (text, values) => choose(values[sibling], new Chain()).failure(text, values) });
  }

  /** All rules judge the text without the white space around it, those before this call as well. */
  trim(): Chain {
    return this.change({ trims: true });
  }

  /** What messages call the field. */
  label(label: string): Chain {
    return this.change({ label });
  }

  get isRequired(): boolean {
    return this.settings.rules.some((rule) => rule.isRequired);
  }

  /** The message for a value of the field, if there is something to say. */
  check(name: string, values: Values): string | undefined {
    const message = this.failure(values[name], values);
    return message?.replaceAll(namePlace, () => this.settings.label ?? name);
  }

  private failure(value: unknown, values: Values): string | undefined {
    const given = String(value ?? '');
    const text = (this.settings.trims ? given.trim() : given) || undefined;
    for (const rule of this.settings.rules) {
      const message = rule.check(text, values);
      if (message !== undefined) return message;
    }
  }
}

export const text = (): Chain => new Chain();
export const isRequired = (chain: Chain): boolean => chain.isRequired;

export type Fields = Record<string, Chain>;
export type FieldError = { path: string; message: string };

/** The form that Formik expects a refusal to have. */
export class ValidationError extends Error {
  override name = 'ValidationError';

  constructor(readonly inner: FieldError[]) {
    super(inner.map(({ message }) => message).join('\n'));
  }
}

/** Handed to Formik as `validationSchema`. */
export type Schema = {
  readonly fields: Fields;
  /** Rejects with a `ValidationError` that has one message for each refused field. */
  validate(values: Values): Promise<Values>;
};

export const schema = (fields: Fields): Schema => ({
  fields,
  async validate(values) {
    const errors = Object.entries(fields).flatMap(([path, chain]) => {
      const message = chain.check(path, values);
      return message === undefined ? [] : [{ path, message }];
    });
    if (errors.length > 0) throw new ValidationError(errors);
    return values;
  },
});

export const fieldsOf = ({ fields }: Schema): Fields => fields;
