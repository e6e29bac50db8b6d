/**
 * The ten digits of an Indian number, however it was typed or filled in: "98450 12345", "+919845012345". Numbers may begin
 * like the country's code, so it goes when ten digits have been typed behind it.
 */
export function indianPhone(text: string): string {
  const digits = text.replace(/\D/g, '');
  const number = digits.replace(/^(?:0{0,2}91|0)/, '');
  return number.length < 10 && number !== digits ? digits : number.slice(0, 10);
}

/**
 * "030/123-456" and "+49 (0)30" are what people write and phones fill in; parcel services want digits and blanks. The zero
 * in brackets is not dialled behind the code of a country.
 */
export const plainPhone = (typed: string) =>
  typed
    .replace(/[\s()./–-]+/g, ' ')
    .trimStart()
    .replace(/^((?:\+|00)\d+) 0 (?=\d)/, '$1 ');
