import automationIds from './ids.json';

/** What tests find elements by, on every platform: it goes on `testID` and is never read out. */
export const automation = { id: automationIds };

export { automationIds };

/** Fills the places of an id that stands for repeated elements, such as the rows of a list. */
export const format = (template: string, values: Record<string, string | number>): string =>
  Object.entries(values).reduce((id, [name, value]) => id.replace(`{{${name}}}`, () => String(value)), template);
