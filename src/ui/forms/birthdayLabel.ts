import { type Texts, trKeys } from '@/i18n';

const { BIRTHDAY, DATE_PATTERN } = trKeys.Form;

/**
 * Shows how to type the date, with the letters of the shopper's language: "dd/mm/yyyy", or only the end of it if no day
 * is needed.
 */
export const getBirthdayLabel = (tr: Texts, format: string) =>
  `${tr.string(BIRTHDAY)} (${tr.string(DATE_PATTERN).slice(-format.length)})`;
