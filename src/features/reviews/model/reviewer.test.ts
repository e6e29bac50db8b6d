import { trKeys } from '@/i18n';
import { getFitTextFromReviewDimension, getReviewerInfo } from './reviewer';

const { FIT } = trKeys;

test.each([
  ['1', FIT.VERY_SMALL],
  [4, FIT.TRUE_SIZE],
  ['4.8', FIT.TRUE_SIZE],
  [0, undefined],
  [9, undefined],
  ['none', undefined],
  [undefined, undefined],
])('a fit of %s', (value, text) => {
  expect(getFitTextFromReviewDimension([{ value: value as number }])).toBe(text);
});

test.each([
  ['Height', '56to60', 'height', `5'6" - 6'0"`],
  ['Height', 'Under5', 'height', 'Under 5'],
  ['Weight', '100to120', 'weight', '100 - 120'],
  ['Weight', '240plus', 'weight', '240 Plus'],
  ['BodyType', 'LongAndLean', 'bodyType', 'Long And Lean'],
])('%s %s', (id, value, part, text) => {
  expect(getReviewerInfo([{ id, value }])).toEqual({ height: '', weight: '', bodyType: '', [part]: text });
});
