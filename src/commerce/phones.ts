/** The ten digits of an Indian number, however it was typed or filled in: "98450 12345", "+919845012345". */
export const indianPhone = (text: string): string =>
  text
    .replace(/\D/g, '')
    .replace(/^(?:0{0,2}91|0)(?=\d{10})/, '')
    .slice(0, 10);

/**
 * "030/123-456" and "+49 (0)30" are what people write and phones fill in; parcel services want digits and blanks. The zero
 * in brackets is not dialled behind the code of a country.
 */
export const plainPhone = (typed: string) =>
  typed
    .replace(/[\s()./-]+/g, ' ')
    .trimStart()
    .replace(/^(\+\d+) 0 (?=\d)/, '$1 ');
