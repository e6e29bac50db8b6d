export type TextWithId = { text: string; id?: string };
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
