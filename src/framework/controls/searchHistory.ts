import escapeRegExp from 'lodash/escapeRegExp';
import { isRecord } from '@/core/isRecord';
import { keyValueStore } from '@/platform/storage';

/** A search result or an earlier search, of the caller's own type. The search components use only `title`. */
export type SearchItem = { title?: string };

const historyKey = 'SEARCH_MODAL_HISTORY_KEY';
const maxSearches = 5;

const saveHistory = (history: SearchItem[]) => keyValueStore.set(historyKey, JSON.stringify(history));

function parseJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}

/** Resolves to the earlier searches on this phone, newest first. */
export async function getHistory(): Promise<SearchItem[]> {
  const stored = parseJson((await keyValueStore.get(historyKey)) || '[]');
  if (Array.isArray(stored)) return stored.filter(isRecord).slice(0, maxSearches);
  await saveHistory([]);
  return [];
}

/** Puts the item at the front of the history, and removes an older item with the same title. */
export async function addToHistory(item: SearchItem): Promise<SearchItem[]> {
  const before = await getHistory();
  const history = [item, ...before.filter(({ title }) => title !== item.title)].slice(0, maxSearches);
  await saveHistory(history);
  return history;
}

export const clearHistory = () => saveHistory([]);

/** Splits the title into pieces, and marks those that match the typed text. */
export function highlightStr(title: string, typed: string): { text: string; isHighlighted: boolean }[] {
  if (!typed) return [{ text: title, isHighlighted: false }];
  // The expression has a group, so `split` also returns the matches: every second piece is a match.
  const pieces = title.split(new RegExp(`(${escapeRegExp(typed)})`, 'i'));
  return pieces.map((text, at) => ({ text, isHighlighted: at % 2 === 1 })).filter(({ text }) => text !== '');
}
