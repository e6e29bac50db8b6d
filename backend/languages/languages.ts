import { translations } from './translations.ts';

/** Returns "de" for a request in German. The parameter's name differs between services. */
export function languageOf(query: URLSearchParams): string | undefined {
  const language = query.get('lang') ?? query.get('language') ?? query.get('locale');
  return language?.slice(0, 2).toLowerCase();
}

/** Translates the shop's own texts to German or French. All other languages get English. `value` replaces "#". */
export const translate = (text: string, language = 'en', value = ''): string =>
  (translations[text]?.[['de', 'fr'].indexOf(language)] ?? text).replace('#', () => value);
