import { words } from './words.ts';

/** "de" for whoever asks in German, under whichever name the service takes it. */
export function languageOf(query: URLSearchParams): string | undefined {
  const asked = query.get('lang') ?? query.get('language') ?? query.get('locale');
  return asked?.slice(0, 2).toLowerCase();
}

/** The shop's own words; other languages than these read them in English. The value takes the place of "#". */
export const translate = (text: string, language = 'en', value = ''): string =>
  (words[text]?.[['de', 'fr'].indexOf(language)] ?? text).replace('#', () => value);
