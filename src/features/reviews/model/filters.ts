import type { ReviewStatistics } from '@/data/reviewRecords';
import { type TextKey, trKeys } from '@/i18n';

const { Reviews } = trKeys;

/** The filter values are codes of the review service, and the labels are the texts that shoppers see. */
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

/** The number of reviews per page. `REVIEW_LIMIT_V2` applies if the enhanced reviews are switched on. */
export const REVIEW_LIMIT = 10;
export const REVIEW_LIMIT_V2 = 7;

/** A number of stars, or the service's code for a height, a weight or a body type. */
export type FilterValue = number | string;

type FilterSection = {
  /** The name in analytics events. */
  type: string;
  title: TextKey;
  /** The names that the service uses: `field` in filters, `dimension` in counts. */
  field: string;
  dimension?: string;
  values: readonly (readonly [FilterValue, TextKey])[];
};

const starRatings = [5, 4, 3, 2, 1] as const;

/** The sections of the filter screen, from top to bottom. The request parameters have the same sequence. */
export const filterSections = {
  FILTER_RATING: {
    type: 'rating',
    title: Reviews.FILTER_RATING,
    field: 'rating',
    values: starRatings.map((count) => [count, StarLabels[count]]),
  },
  FILTER_HEIGHT: {
    type: 'height',
    title: Reviews.FILTER_HEIGHT,
    field: 'contextdatavalue_height',
    dimension: 'Height',
    values: Object.entries(HeightLabels),
  },
  FILTER_WEIGHT: {
    type: 'weight',
    title: Reviews.FILTER_WEIGHT,
    field: 'contextdatavalue_weight',
    dimension: 'Weight',
    values: Object.entries(WeightLabels),
  },
  FILTER_BODY_TYPE: {
    type: 'body_type',
    title: Reviews.FILTER_BODY_TYPE,
    field: 'contextdatavalue_bodytype',
    dimension: 'BodyType',
    values: Object.entries(BodyTypeLabels),
  },
} satisfies Record<string, FilterSection>;

export type FilterKind = keyof typeof filterSections;
export const filterKinds = Object.keys(filterSections) as FilterKind[];

/**
 * The selected values, in the order in which they were selected. Must not be mutated, because two screens share them.
 */
export type ReviewFilters = Readonly<Record<FilterKind, readonly FilterValue[]>>;

export const noFilters: ReviewFilters = {
  FILTER_BODY_TYPE: [],
  FILTER_HEIGHT: [],
  FILTER_RATING: [],
  FILTER_WEIGHT: [],
};

export const countSelectedFilters = (filters: ReviewFilters) => filterKinds.flatMap((kind) => filters[kind]).length;

export const toggleFilter = (filters: ReviewFilters, kind: FilterKind, value: FilterValue): ReviewFilters => {
  const values = filters[kind];
  const next = values.includes(value) ? values.filter((other) => other !== value) : [...values, value];
  return { ...filters, [kind]: next };
};

type FilterStatistics = Pick<ReviewStatistics, 'ratingDistribution' | 'contextDistributions'> & {
  reviewCount?: number;
};

/** The counts for the reviews that match the filters, and for all reviews. */
export type ReviewCounts = { filteredStatistics?: FilterStatistics; statistics?: FilterStatistics };

/**
 * The values that can be selected or deselected: those that are selected already, and those that occur in the matching
 * reviews. A section with selected values offers the values from all reviews instead. Otherwise a shopper who has
 * selected five stars could not add four stars, because no matching review has them.
 */
export function getAvailableValues(
  filters: ReviewFilters,
  { filteredStatistics, statistics: all }: ReviewCounts,
): Record<FilterKind, Set<FilterValue>> {
  const countsOf = (kind: FilterKind): { value: FilterValue; count: number }[] => {
    const { dimension }: FilterSection = filterSections[kind];
    const statistics = filters[kind].length ? all : filteredStatistics;
    if (!dimension) return statistics?.ratingDistribution ?? [];
    return statistics?.contextDistributions.find(({ id }) => id === dimension)?.values ?? [];
  };
  const availableOf = (kind: FilterKind) => {
    const carried = countsOf(kind).filter(({ value, count }) => count > 0 && value !== 'PreferNotToAnswer');
    return new Set([...filters[kind], ...carried.map(({ value }) => value)]);
  };
  return {
    FILTER_RATING: availableOf('FILTER_RATING'),
    FILTER_HEIGHT: availableOf('FILTER_HEIGHT'),
    FILTER_WEIGHT: availableOf('FILTER_WEIGHT'),
    FILTER_BODY_TYPE: availableOf('FILTER_BODY_TYPE'),
  };
}

/** The selected filters in the format of analytics events. */
export const serializeFilters = (filters: ReviewFilters) =>
  (Object.keys(filters) as FilterKind[]).flatMap((kind) =>
    filters[kind].map((value) => ({ type: filterSections[kind].type, value })),
  );

export const getProductFilterParam = (code: string) => `ProductId:${code}`;
export const getLocaleFilterParam = (language: string) => `ContentLocale:${language}*`;

export const getUserFiltersParam = (filters: ReviewFilters) =>
  filterKinds
    .filter((kind) => filters[kind].length > 0)
    .map((kind) => `${filterSections[kind].field}:eq:${filters[kind].join()}`);

/** The request parameters for the reviews of a product in one language. */
export const getReviewQuery = (code = '', language = '', filters = noFilters) => ({
  ids: code,
  filter: [getProductFilterParam(code), getLocaleFilterParam(language), ...getUserFiltersParam(filters)],
});
