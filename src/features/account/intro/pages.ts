import { imgRes } from '@/design/resources/pictures';
import { getRegionSpecificData } from '@/env';
import { type TextKey, trKeys } from '@/i18n';
import type { ImageSourcePropType } from '@/platform/ui';

const { Intro } = trKeys;
const introFilm: number = require('../../../../assets/films/Intro_1_low.mp4');
const loyaltyFilm: number = require('../../../../assets/films/Intro_Loyalty_1.mp4');

export type IntroPage = { film?: number; picture?: ImageSourcePropType; text: TextKey };

const americanPages: IntroPage[] = [
  { film: introFilm, text: Intro.SCREEN_ONE },
  { picture: imgRes.intro_2, text: Intro.SCREEN_TWO },
  { picture: imgRes.intro_3, text: Intro.SCREEN_THREE },
  { picture: imgRes.intro_4, text: Intro.SCREEN_FOUR },
];

const europeanPages: IntroPage[] = [{ film: introFilm, text: Intro.SCREEN_ONE_VKE }, ...americanPages.slice(1)];

const europeanLoyaltyPages: IntroPage[] = [
  { film: loyaltyFilm, text: Intro.SCREEN_ONE_GOLDLOOP },
  { picture: imgRes.intro_loyalty_2, text: Intro.SCREEN_TWO_GOLDLOOP },
  { picture: imgRes.intro_loyalty_3, text: Intro.SCREEN_THREE_GOLDLOOP },
  { picture: imgRes.intro_loyalty_4, text: Intro.SCREEN_FOUR_GOLDLOOP },
];

const defaultIntro = { pages: americanPages, showLinkOnContent: true };

/** Returns the pages of the intro. `showLinkOnContent` is true if each page has a link to the web shop. */
export const getIntro = (hasGlobalProgramme: boolean) =>
  getRegionSpecificData(
    defaultIntro,
    { pages: hasGlobalProgramme ? europeanLoyaltyPages : europeanPages, showLinkOnContent: false },
    defaultIntro,
  );
