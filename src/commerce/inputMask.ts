export const digitsOnly = (text: string): string => text.replace(/\D/g, '');

/** Replaces each 9 in the pattern with the next digit of the text, and stops after the last digit. */
export function applyInputMask(text: string, pattern: string): string {
  const digits = digitsOnly(text);
  let used = 0;
  let masked = '';
  for (const sign of pattern) {
    if (used === digits.length) break;
    masked += sign === '9' ? digits[used++] : sign;
  }
  return masked;
}
