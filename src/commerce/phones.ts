/**
 * Returns the ten digits of an Indian number, however it was entered: "98450 12345", "+919845012345". A number may
 * begin with the same digits as the country code, so the code is only removed if ten digits follow it.
 */
export function normaliseIndianPhone(text: string): string {
  const digits = text.replace(/\D/g, '');
  const number = digits.replace(/^(?:0{0,2}91|0)/, '');
  return number.length < 10 && number !== digits ? digits : number.slice(0, 10);
}

/**
 * Replaces punctuation with spaces, because parcel services refuse it. People type "030/123-456", and phones fill in
 * "+49 (0)30". The zero in brackets is not dialled after a country code, so it is removed.
 */
export const normalisePhone = (typed: string) =>
  typed
    .replace(/[\s()./–-]+/g, ' ')
    .trimStart()
    .replace(/^((?:\+|00)\d+) 0 (?=\d)/, '$1 ');
