import { enterEnvironment } from '@/env/testing';
import { tr, trKeys } from '@/i18n';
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
])('a fit of %s is shown as the right text', (value, text) => {
  expect(getFitTextFromReviewDimension([{ value: value as number }])).toBe(text);
});

test.each([
  ['Height', '56to60', 'height', `5'6" - 6'0"`],
  ['Height', 'Under5', 'height', 'Under 5'],
  ['Weight', '100to120', 'weight', '100 - 120'],
  ['Weight', '240plus', 'weight', '240 Plus'],
  ['BodyType', 'LongAndLean', 'bodyType', 'Long And Lean'],
])('American English: the %s code "%s" becomes a readable text', (id, value, part, text) => {
  expect(getReviewerInfo([{ id, value }], tr)).toEqual({ height: '', weight: '', bodyType: '', [part]: text });
});

test('Europeans see metres and kilograms, and their own language', () => {
  enterEnvironment('vke_local');
  tr.setLocale('de-DE');
  const context = Object.entries({ Height: '56to60', Weight: '140to160', BodyType: 'LongAndLean' });
  expect(
    getReviewerInfo(
      context.map(([id, value]) => ({ id, value })),
      tr,
    ),
  ).toEqual({ height: '1,65 m - 1,83 m', weight: '64-73', bodyType: 'Groß und schlank' });
});
