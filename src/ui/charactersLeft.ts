import { type Texts, trKeys } from '@/i18n';

/** Text below a limited input that says how many characters are left. */
export function formatCharactersLeft(tr: Texts, text: string, limit: number): string {
  const character = Math.max(limit - text.length, 0);
  const { GIFT_CHARACTER_LIMIT, GIFT_CHARACTERS_LIMIT } = trKeys.Checkout;
  return tr.string(character === 1 ? GIFT_CHARACTER_LIMIT : GIFT_CHARACTERS_LIMIT, { character });
}
