import { type TextKey, trKeys } from '@/i18n';

const { Reviews } = trKeys;

/** What reviews can be filtered by, in the service's own words, with what people read instead. */
export const StarValues = { ONE: 1, TWO: 2, THREE: 3, FOUR: 4, FIVE: 5 } as const;
export type StarValue = (typeof StarValues)[keyof typeof StarValues];
export const StarLabels: Readonly<Record<StarValue, TextKey>> = {
  1: Reviews.STARS_ONE,
  2: Reviews.STARS_TWO,
  3: Reviews.STARS_THREE,
  4: Reviews.STARS_FOUR,
  5: Reviews.STARS_FIVE,
};

export const HeightLabels = {
  Under5: Reviews.HEIGHT_0_5,
  '50to55': Reviews.HEIGHT_50_55,
  '56to60': Reviews.HEIGHT_56_60,
  '61to65': Reviews.HEIGHT_61_65,
  Over65: Reviews.HEIGHT_65_PLUS,
} as const;

export const WeightLabels = {
  Under100: Reviews.WEIGHT_0_100,
  '100to120': Reviews.WEIGHT_100_120,
  '120to140': Reviews.WEIGHT_120_140,
  '140to160': Reviews.WEIGHT_140_160,
  '160to180': Reviews.WEIGHT_160_180,
  '180to200': Reviews.WEIGHT_180_200,
  '200to220': Reviews.WEIGHT_200_220,
  '220to240': Reviews.WEIGHT_220_240,
  '240plus': Reviews.WEIGHT_240_PLUS,
} as const;

export const BodyTypeLabels = {
  Apple: Reviews.BODY_TYPE_APPLE,
  Curvy: Reviews.BODY_TYPE_CURVY,
  FullFigured: Reviews.BODY_TYPE_FULL_FIGURED,
  Hourglass: Reviews.BODY_TYPE_HOURGLASS,
  LongAndLean: Reviews.BODY_TYPE_LONG_AND_LEAN,
  PearShaped: Reviews.BODY_TYPE_PEAR_SHAPED,
  Slender: Reviews.BODY_TYPE_SLENDER,
  Petite: Reviews.BODY_TYPE_PETITE,
} as const;

/** Reviews on a page of the list, without and with the enhancements. */
export const REVIEW_LIMIT = 10;
export const REVIEW_LIMIT_V2 = 7;

export type ReviewFilters = {
  FILTER_RATING: StarValue[];
  FILTER_HEIGHT: (keyof typeof HeightLabels)[];
  FILTER_WEIGHT: (keyof typeof WeightLabels)[];
  FILTER_BODY_TYPE: (keyof typeof BodyTypeLabels)[];
};

const serviceKeys: Readonly<Record<keyof ReviewFilters, string>> = {
  FILTER_RATING: 'rating',
  FILTER_HEIGHT: 'contextdatavalue_height',
  FILTER_WEIGHT: 'contextdatavalue_weight',
  FILTER_BODY_TYPE: 'contextdatavalue_bodytype',
};

export const getProductFilterParam = (code: string) => `ProductId:${code}`;
export const getLocaleFilterParam = (language: string) => `ContentLocale:${language}*`;

export const getUserFiltersParam = (filters: ReviewFilters) =>
  (Object.keys(serviceKeys) as (keyof ReviewFilters)[])
    .filter((name) => filters[name].length > 0)
    .map((name) => `${serviceKeys[name]}:eq:${filters[name].join()}`);
