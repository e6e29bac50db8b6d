import startCase from 'lodash/startCase';
import type { Review } from '@/data/reviewRecords';
import { isVka } from '@/env';
import { type TextKey, type Texts, trKeys } from '@/i18n';
import { BodyTypeLabels, HeightLabels, WeightLabels } from './filters';

const { FIT } = trKeys;

/** From what reviewers call very small to what they call very big. */
const fits: TextKey[] = [
  FIT.VERY_SMALL,
  FIT.RUNS_SMALL,
  FIT.RUNS_SOMEWHAT_SMALL,
  FIT.TRUE_SIZE,
  FIT.RUNS_SOMEWHAT_BIG,
  FIT.RUNS_BIG,
  FIT.VERY_BIG,
];

/** In words, for a rating from 1 to 7. */
export const fitText = (rating = 0): TextKey | undefined => fits[Math.round(rating) - 1];

/** What one reviewer says of the fit. */
export const getFitTextFromReviewDimension = ([first]: Partial<Pick<Review['dimensions'][number], 'value'>>[] = []) =>
  fitText(Number.parseInt(String(first?.value), 10));

/** "56" is five feet and six inches. */
const feet = (code: string) => `${code.slice(0, 1)}'${code.slice(1, 2)}"`;

const range = (value: string, write: (bound: string) => string) => {
  const [, from, to] = /^(.*?)to(.*)$/.exec(value) ?? [];
  return from !== undefined && to !== undefined ? `${write(from)} - ${write(to)}` : startCase(value);
};

type Context = Pick<Review['context'][number], 'id' | 'value'>[];

/** What reviewers tell of themselves, as one reads it: who does not think in feet, pounds and English reads his own. */
export function getReviewerInfo(context: Context = [], tr: Texts) {
  const values = Object.fromEntries(context.map(({ id, value }) => [id, typeof value === 'string' ? value : '']));
  const isAmerican = isVka && /^en/i.test(tr.currentLocale());
  const told = (id: string, labels: Readonly<Record<string, TextKey>>, write: (value: string) => string) => {
    const value = values[id] ?? '';
    const label = isAmerican ? undefined : labels[value];
    return label ? tr.string(label) : write(value);
  };
  return {
    height: told('Height', HeightLabels, (value) => range(value, feet)),
    weight: told('Weight', WeightLabels, (value) => range(value, (bound) => bound)),
    bodyType: told('BodyType', BodyTypeLabels, startCase),
  };
}
