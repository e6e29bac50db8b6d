import startCase from 'lodash/startCase';
import type { Review } from '@/data/reviewRecords';
import { isVka } from '@/env';
import { type TextKey, type Texts, trKeys } from '@/i18n';
import { BodyTypeLabels, HeightLabels, WeightLabels } from './filters';

const { FIT } = trKeys;

const fitTexts: TextKey[] = [
  FIT.VERY_SMALL,
  FIT.RUNS_SMALL,
  FIT.RUNS_SOMEWHAT_SMALL,
  FIT.TRUE_SIZE,
  FIT.RUNS_SOMEWHAT_BIG,
  FIT.RUNS_BIG,
  FIT.VERY_BIG,
];

/** The text for a fit between 1 (very small) and 7 (very big). */
export const getFitText = (rating = 0): TextKey | undefined => fitTexts[Math.round(rating) - 1];

/** The text for the fit in a single review. */
export const getFitTextFromReviewDimension = ([first]: Partial<Pick<Review['dimensions'][number], 'value'>>[] = []) =>
  getFitText(Number.parseInt(String(first?.value), 10));

/** Formats the service's code for a height: "56" is five feet and six inches. */
const formatFeet = (code: string) => `${code.slice(0, 1)}'${code.slice(1, 2)}"`;

const formatRange = (value: string, formatBound: (bound: string) => string) => {
  const [, from, to] = /^(.*?)to(.*)$/.exec(value) ?? [];
  return from !== undefined && to !== undefined ? `${formatBound(from)} - ${formatBound(to)}` : startCase(value);
};

type ReviewerContext = Pick<Review['context'][number], 'id' | 'value'>[];

/**
 * The height, weight and body type of a reviewer as texts. In American English they are made from the codes of the
 * service, which are in feet and pounds. For other shoppers, the language tables contain local units and words.
 */
export function getReviewerInfo(context: ReviewerContext = [], tr: Texts) {
  const values = Object.fromEntries(context.map(({ id, value }) => [id, typeof value === 'string' ? value : '']));
  const isAmerican = isVka && /^en/i.test(tr.currentLocale());
  const translateValue = (id: string, labels: Readonly<Record<string, TextKey>>, write: (value: string) => string) => {
    const value = values[id] ?? '';
    const label = isAmerican ? undefined : labels[value];
    return label ? tr.string(label) : write(value);
  };
  return {
    height: translateValue('Height', HeightLabels, (value) => formatRange(value, formatFeet)),
    weight: translateValue('Weight', WeightLabels, (value) => formatRange(value, (bound) => bound)),
    bodyType: translateValue('BodyType', BodyTypeLabels, startCase),
  };
}
