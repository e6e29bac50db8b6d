import automationIds from './ids.json';

/**
 * Ids by which tests find elements on every platform. They are set as `testID`, which screen readers never read out.
 */
export const automation = { id: automationIds };

export { automationIds };

/** Fills the placeholders of an id for repeated elements, such as list rows. */
export const format = (template: string, values: Record<string, string | number>): string =>
  Object.entries(values).reduce((id, [name, value]) => id.replace(`{{${name}}}`, () => String(value)), template);
