export type TextWithId = {
  text: string;
  id?: string;
  isBold?: boolean;
  /** The same text in pieces, some of which have an id of their own. */
  parts?: TextWithId[];
};
export type Action = {
  label: string;
  onPress: () => unknown;
  id?: string;
  /** Under way, and not to be started again. */
  isBusy?: boolean;
};

/** A list as it is written down, with a condition in front of what only some purchases have. */
export type ConditionalList<Item> = readonly (Item | false | undefined)[];

/** Those that are there; of texts, those that say something. */
export const shown = <Item extends object>(items: ConditionalList<Item> = []): Item[] =>
  items.filter((item): item is Item => Boolean(item) && !(item && 'text' in item && item.text === ''));

/** Several texts in one line. Empty ones leave no separator. */
export function joinTexts(texts: ConditionalList<TextWithId>, separator: string, id?: string): TextWithId {
  const parts = shown(texts).flatMap((part, at) => (at > 0 ? [{ text: separator }, part] : [part]));
  return { text: parts.map(({ text }) => text).join(''), id, parts };
}
