import { type Texts, trKeys } from '@/i18n';

const { BIRTHDAY, DATE_PATTERN } = trKeys.Form;

/**
 * Returns the label of the birthday field with the date format in the shopper's language, such as "dd/mm/yyyy". If
 * `format` has no day, the label leaves out the day, too.
 */
export const getBirthdayLabel = (tr: Texts, format: string) =>
  `${tr.string(BIRTHDAY)} (${tr.string(DATE_PATTERN).slice(-format.length)})`;
