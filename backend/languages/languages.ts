import { french } from './french.ts';
import { german } from './german.ts';

const tables: Readonly<Record<string, Readonly<Record<string, string>>>> = { de: german, fr: french };

/** "de" for whoever asks in German, under whichever name the service takes it. */
export function languageOf(query: URLSearchParams): string | undefined {
  const asked = query.get('lang') ?? query.get('language') ?? query.get('locale');
  return asked?.slice(0, 2).toLowerCase();
}

/** The shop's own words; those that a language lacks stay English. The value takes the place of "#". */
export const say = (text: string, language = 'en', value = ''): string =>
  (tables[language]?.[text] ?? text).replace('#', () => value);
