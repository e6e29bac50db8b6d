/** The ten digits of an Indian number, however it was typed or filled in: "98450 12345", "+919845012345". */
export const indianPhone = (text: string): string =>
  text
    .replace(/\D/g, '')
    .replace(/^(?:0{0,2}91|0)(?=\d{10})/, '')
    .slice(0, 10);
