import { translate } from '../languages/languages.ts';
import { type Item, type Style, styles } from './styles.ts';

const englishSynonyms: Record<string, string[]> = {
  Jackets: ['coat', 'outerwear', 'denim jacket'],
  'T-Shirts': ['tee', 'tshirt', 'top'],
  Shirts: ['top', 'blouse', 'button up'],
  Sweatshirts: ['hoodie', 'sweater', 'jumper', 'top'],
  Jeans: ['denim', 'bottoms'],
  Pants: ['trousers', 'bottoms', 'chinos'],
  Hats: ['cap', 'hat'],
  Shoes: ['sneaker', 'trainer'],
};

/** More German and French search words, in addition to the translations of types and colours. */
const foreignSynonyms: Record<string, string[]> = {
  Jackets: ['jeansjacke', 'mantel', 'manteau', 'blouson'],
  'T-Shirts': ['chandail'],
  Shirts: ['hemd', 'bluse', 'chemisier'],
  Sweatshirts: ['pullover', 'pull', 'chandail'],
  Pants: ['hose'],
  Dresses: ['kleid'],
  Skirts: ['rock'],
  Hats: ['mütze', 'chapeau', 'tuque'],
  Shoes: ['schuh', 'turnschuhe', 'baskets', 'espadrilles', 'souliers'],
  White: ['weiße', 'blanche'],
  Grey: ['grise'],
};

/** The German and French words for a text such as "Shirts". */
const translationsOf = (text: string): string[] => [
  translate(text, 'de'),
  translate(text, 'fr'),
  ...(foreignSynonyms[text] ?? []),
];

/**
 * Removes endings, so that "Jeans" and "jean", "T-Shirts" and "tshirt", or "manteau" and "manteaux" are the same word.
 */
const stemOf = (word: string): string => word.replace(/(?<=\w{3})(?:e?s|x)$/, '').replace(/(?<=\w{3})e$/, '');

const wordsOf = (text: string): string[] =>
  text
    .toLowerCase()
    .replaceAll('ß', 'ss')
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .replace(/\bt[- ]?shirt/g, 'tshirt')
    .replace(/['’](?=s\b)/g, '')
    .split(/[^a-z0-9]+/)
    .filter(Boolean);

const departmentSynonyms: Record<string, string[]> = {
  Men: ['men', 'mens', 'man', 'guys'],
  Women: ['women', 'womens', 'woman', 'ladies'],
  Kids: ['kids', 'kid', 'children', 'boys', 'girls'],
  'Gift Cards': ['gift'],
};

const getEnglishSearchText = ({ name, line: { itemType, department } }: Style): string =>
  [name, itemType, ...(englishSynonyms[itemType] ?? []), ...(departmentSynonyms[department] ?? [])].join(' ');

const wordsByStyle = new Map(
  styles.map((style) => {
    const { itemType, department, material } = style.line;
    const texts = [getEnglishSearchText(style), material, ...translationsOf(itemType), ...translationsOf(department)];
    return [style, new Set(wordsOf(texts.join(' ')).map(stemOf))];
  }),
);

const colourWords = ({ colour: { name, group } }: Item): string[] =>
  wordsOf([name, group, ...translationsOf(group)].join(' ')).map(stemOf);

const ignoredWords = new Set(
  [
    ...['for', 'with', 'and', 'the', 'a', 'in', 'of'],
    ...['für', 'mit', 'und'],
    ...['pour', 'avec', 'et', 'à', 'en', 'de', 'd', 'la', 'le', 'les'],
  ].flatMap((word) => wordsOf(word).map(stemOf)),
);

const searchedWordsOf = (text: string): string[] =>
  wordsOf(text)
    .map(stemOf)
    .filter((word) => !ignoredWords.has(word));

/** Marks the searched words in a product name with HTML, as the shop's search does. */
export function markSearchedWords(name: string, text: string): string {
  const searchedWords = searchedWordsOf(text);
  return name.replace(/[^\s/]+/g, (word) =>
    wordsOf(word).some((part) => searchedWords.includes(stemOf(part)))
      ? `<em class="search-results-highlight">${word}</em>`
      : word,
  );
}

/**
 * Returns a function that checks whether an item's name, type, department and colour together contain every word of the
 * text.
 */
export function createTextFilter(text: string): (item: Item) => boolean {
  const searchedWords = searchedWordsOf(text);
  return (item) => {
    if (searchedWords.length === 1 && item.code === searchedWords[0]) return true;
    const styleWords = wordsByStyle.get(item.style);
    const colours = colourWords(item);
    return searchedWords.every((word) => styleWords?.has(word) || colours.includes(word));
  };
}

const wordsByStem = new Map<string, string>();
for (const style of styles) {
  for (const word of [
    ...wordsOf(getEnglishSearchText(style)),
    ...style.items.flatMap(({ colour }) => wordsOf(colour.name)),
  ]) {
    if (word.length > 2 && !wordsByStem.has(stemOf(word))) wordsByStem.set(stemOf(word), word);
  }
}

/** How many letters must be added, removed, changed or swapped to get from one word to the other. */
function editDistance(a: string, b: string): number {
  const rows = [Array.from({ length: b.length + 1 }, (_, i) => i)];
  for (let i = 1; i <= a.length; i++) {
    const row = [i];
    const above = rows[i - 1] as number[];
    for (let j = 1; j <= b.length; j++) {
      const same = a[i - 1] === b[j - 1] ? 0 : 1;
      let least = Math.min((above[j] as number) + 1, (row[j - 1] as number) + 1, (above[j - 1] as number) + same);
      if (i > 1 && j > 1 && a[i - 1] === b[j - 2] && a[i - 2] === b[j - 1]) {
        least = Math.min(least, (rows[i - 2]?.[j - 2] as number) + 1);
      }
      row.push(least);
    }
    rows.push(row);
  }
  return rows[a.length]?.[b.length] as number;
}

/**
 * Replaces each unknown word with a known word that begins with the typed letters, or else with a very similar one. A
 * word without any match stays. Returns `undefined` if nothing changes.
 */
export function correctSpelling(text: string): string | undefined {
  const words = wordsOf(text);
  const correctedWords = words.map((word) => {
    const root = stemOf(word);
    if (wordsByStem.has(root) || ignoredWords.has(root) || word.length < 3) return word;
    const completedWord = [...wordsByStem.values()].find((knownWord) => knownWord.startsWith(word));
    if (completedWord) return completedWord;
    const near = [...wordsByStem.values()]
      .map((knownWord) => ({ knownWord, far: editDistance(word, knownWord) }))
      .sort((a, b) => a.far - b.far)[0];
    return near && near.far <= (word.length > 5 ? 2 : 1) ? near.knownWord : word;
  });
  return correctedWords.join(' ') === words.join(' ') ? undefined : correctedWords.join(' ');
}

const suggestedSearches = [
  ...new Set(
    styles.flatMap(({ line, fit, name }) => [
      line.itemType.toLowerCase(),
      `${line.department.toLowerCase()} ${line.itemType.toLowerCase()}`,
      `${fit} ${line.noun}`.toLowerCase(),
      name.toLowerCase(),
    ]),
  ),
].filter((phrase) => !phrase.startsWith('gift cards '));

/** Suggests searches for a half-typed text, the shortest first. */
export function suggestSearches(text: string): string[] {
  const find = (typed: string) =>
    suggestedSearches
      .filter((phrase) => phrase.startsWith(typed) || phrase.includes(` ${typed}`))
      .sort((a, b) => a.length - b.length || a.localeCompare(b))
      .slice(0, 8);
  const typed = text.toLowerCase().trim();
  if (!typed) return [];
  const suggestions = find(typed);
  return suggestions.length ? suggestions : find(correctSpelling(typed) ?? typed);
}
