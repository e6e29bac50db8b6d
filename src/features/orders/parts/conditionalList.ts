export type TextWithId = {
  text: string;
  id?: string;
  isBold?: boolean;
  /** The same text in parts, if some of them are bold or need a test id. */
  parts?: TextWithId[];
};
export type LabelledAction = {
  label: string;
  onPress: () => unknown;
  id?: string;
  /** True while the action is running. A spinner then replaces the link. */
  isBusy?: boolean;
};

/** Lets a list contain `condition && item`, for items that only some purchases have. */
export type ConditionalList<Item> = readonly (Item | false | undefined)[];

/** Removes missing items, and those with an empty text. */
export const withoutEmptyItems = <Item extends object>(items: ConditionalList<Item> = []): Item[] =>
  items.filter((item): item is Item => Boolean(item) && !(item && 'text' in item && item.text === ''));

/** Joins several texts to one line. Empty texts are left out, together with their separator. */
export function joinTexts(texts: ConditionalList<TextWithId>, separator: string, id?: string): TextWithId {
  const parts = withoutEmptyItems(texts).flatMap((part, at) => (at > 0 ? [{ text: separator }, part] : [part]));
  return { text: parts.map(({ text }) => text).join(''), id, parts };
}
