import type { MediaRecord, NavigationLink } from '../../src/records/content.ts';
import { categorySize } from '../pictures/categories.ts';
import { editorialSize, type SceneName } from '../pictures/editorials.ts';
import { german } from './texts/de.ts';
import { english } from './texts/en.ts';
import { french } from './texts/fr.ts';
import type { Texts } from './texts/texts.ts';

/** The edition and the language of the requested content, and functions that return its pictures and films. */
export type ContentContext = {
  edition: 'americas' | 'europe' | 'india';
  language: string;
  texts: Texts;
  picture(scene: SceneName): MediaRecord;
  film(scene: SceneName): MediaRecord;
  category(id: string): NavigationLink['image_aem'];
};

const editionsByCountry: Readonly<Record<string, ContentContext['edition']>> = {
  US: 'americas',
  CA: 'americas',
  IN: 'india',
};
const textsByLanguage: Readonly<Record<string, Texts>> = { de: german, fr: french };

/** Takes a locale ("fr-ca") and a country ("CA"). The default is the United States. */
export const createContentContext = (origin: string, locale = 'en-us', country = 'US'): ContentContext => {
  const picture = (scene: SceneName): MediaRecord => {
    const { pxWidth, pxLength } = editorialSize(scene);
    return {
      displayFileType: 'IMAGE',
      imageBaseUrl: `${origin}/pictures/editorials/${scene}.jpg?fmt=jpg`,
      pxWidth,
      pxLength,
      aspectRatioWidth: pxWidth,
      aspectRatioLength: pxLength,
    };
  };
  const language = locale.slice(0, 2);
  return {
    edition: editionsByCountry[country] ?? 'europe',
    language,
    texts: textsByLanguage[language] ?? english,
    picture,
    film(scene) {
      const still = picture(scene);
      const { pxWidth, pxLength } = still;
      const scene7VideoUrl = `${origin}/pictures/films/${scene}.mp4`;
      return { ...still, displayFileType: 'VIDEO', adaptiveVideoSet: [{ pxWidth, pxLength, scene7VideoUrl }] };
    },
    category: (id) => ({ imageBaseUrl: `${origin}/pictures/categories/${id}.jpg?fmt=jpg`, ...categorySize }),
  };
};
