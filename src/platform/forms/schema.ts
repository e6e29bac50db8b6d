type Values = Record<string, unknown>;
/** `check` returns the error message, or nothing if the text is valid. The text of an empty field is undefined. */
type Rule = { isRequired?: boolean; check(text: string | undefined, values: Values): string | undefined };
type Settings = { rules: Rule[]; label?: string; trims?: boolean };

// The place in an error message where the field's name is inserted.
const namePlaceholder = '$' + '{path}';

/**
 * The error messages of rules for which the form sets no message. `src/ui/forms` replaces them with texts in the
 * shopper's language.
 */
export const defaultMessages = {
  invalid: () => `${namePlaceholder} is invalid`,
  required: () => `${namePlaceholder} is a required field`,
};

/**
 * The rules of one text field. They are checked in the order in which they were added, and the first one that fails
 * gives the message. Every call returns a new object, so shared rules can be extended.
 */
export class FieldRules {
  constructor(private readonly settings: Settings = { rules: [] }) {}

  private change(settings: Partial<Settings>): FieldRules {
    return new FieldRules({ ...this.settings, ...settings });
  }

  private add(rule: Rule): FieldRules {
    return this.change({ rules: [...this.settings.rules, rule] });
  }

  /** `matches`, `min`, `max` and `email` accept an empty field. */
  matches(pattern: RegExp, message = defaultMessages.invalid()): FieldRules {
    return this.test('pattern', message, (text) => text === undefined || text.search(pattern) >= 0);
  }

  min(length: number, message = defaultMessages.invalid()): FieldRules {
    return this.test('min', message, (text) => text === undefined || text.length >= length);
  }

  max(length: number, message = defaultMessages.invalid()): FieldRules {
    return this.test('max', message, (text) => text === undefined || text.length <= length);
  }

  email(message = defaultMessages.invalid()): FieldRules {
    return this.matches(/^[^\s@]+@[^\s@.]+(\.[^\s@.]+)+$/, message);
  }

  /** Replaces an earlier `required` rule. */
  required(message = defaultMessages.required()): FieldRules {
    return this.notRequired().add({ isRequired: true, check: (text) => (text === undefined ? message : undefined) });
  }

  notRequired(): FieldRules {
    return this.change({ rules: this.settings.rules.filter((rule) => !rule.isRequired) });
  }

  /** Unlike the other rules, `passes` is also called for an empty field. */
  test(_name: string, message: string, passes: (text: string | undefined) => boolean): FieldRules {
    return this.add({ check: (text) => (passes(text) ? undefined : message) });
  }

  /**
   * Adds rules that depend on another field. `choose` gets the value of that field and an empty set of rules to extend.
   */
  when(sibling: string, choose: (value: unknown, rules: FieldRules) => FieldRules): FieldRules {
    return this.add({ check: (text, values) => choose(values[sibling], new FieldRules()).failure(text, values) });
  }

  /** Removes white space around the text before any rule checks it, including rules that were added earlier. */
  trim(): FieldRules {
    return this.change({ trims: true });
  }

  /** Sets the field's name in error messages. */
  label(label: string): FieldRules {
    return this.change({ label });
  }

  get isRequired(): boolean {
    return this.settings.rules.some((rule) => rule.isRequired);
  }

  /** Returns the error message for the field's value, or nothing if it is valid. */
  check(name: string, values: Values): string | undefined {
    const message = this.failure(values[name], values);
    return message?.replaceAll(namePlaceholder, () => this.settings.label ?? name);
  }

  private failure(value: unknown, values: Values): string | undefined {
    const untrimmedText = String(value ?? '');
    const text = (this.settings.trims ? untrimmedText.trim() : untrimmedText) || undefined;
    for (const rule of this.settings.rules) {
      const message = rule.check(text, values);
      if (message !== undefined) return message;
    }
  }
}

export const textRules = (): FieldRules => new FieldRules();
export const isRequired = (fieldRules: FieldRules): boolean => fieldRules.isRequired;

export type Fields = Record<string, FieldRules>;
export type FieldError = { path: string; message: string };

/** The error format that Formik expects. */
export class ValidationError extends Error {
  override name = 'ValidationError';

  constructor(readonly inner: FieldError[]) {
    super(inner.map(({ message }) => message).join('\n'));
  }
}

/** Passed to Formik as `validationSchema`. */
export type Schema = {
  readonly fields: Fields;
  /** Rejects with a `ValidationError` that has one message for each invalid field. */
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
