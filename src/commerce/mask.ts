export const digitsOnly = (text: string): string => text.replace(/\D/g, '');

/** Puts the digits of a text in the places that the pattern marks with 9, as far as they reach. */
export function mask(text: string, pattern: string): string {
  const digits = digitsOnly(text);
  let used = 0;
  let masked = '';
  for (const sign of pattern) {
    if (used === digits.length) break;
    masked += sign === '9' ? digits[used++] : sign;
  }
  return masked;
}
