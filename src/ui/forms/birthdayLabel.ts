import { type Texts, trKeys } from '@/i18n';

const { BIRTHDAY, DATE_PATTERN } = trKeys.Form;

/** Tells how to type the date, in the letters of the language: "dd/mm/yyyy", or its end where no day is asked for. */
export const birthdayLabel = (tr: Texts, format: string) =>
  `${tr.string(BIRTHDAY)} (${tr.string(DATE_PATTERN).slice(-format.length)})`;
