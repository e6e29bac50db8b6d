import { parseLetterSizes } from '@/commerce/sizes';
import type { VariantOption } from '@/records/product';
import { arrangeIndianSizes } from './sizes';

const createSize = (displaySizeDescription: string) => ({ displaySizeDescription }) as VariantOption;
const getLabels = ({ options }: { options: VariantOption[] }) => options.map((option) => option.displaySizeDescription);

test('letter sizes are sorted like the shop’s list, and numeric sizes by value', () => {
  const arrange = (...sizes: string[]) =>
    getLabels(
      arrangeIndianSizes({ code: '1', variantOptions: sizes.map(createSize) }, parseLetterSizes('["S", "M", "L"]')),
    );
  expect([arrange('L', 'S', 'M'), arrange('100', '28', '30')]).toEqual([
    ['S', 'M', 'L'],
    ['28', '30', '100'],
  ]);
});

test('only the waists that exist in the selected colour are offered', () => {
  const availability = (code: string, ...waists: string[]) => ({
    code,
    variantsAvailability: waists.map((waist) => ({ code: waist, waist })),
  });
  const jeans = {
    code: 'blue',
    variantWaist: ['34', '28', '30'],
    variantLength: ['32', '30'],
    swatchAvailabilities: [availability('red', '28'), availability('blue', '30', '34')],
  };
  expect(arrangeIndianSizes(jeans, [])).toMatchObject({ variantWaist: ['30', '34'], variantLength: ['30', '32'] });
  expect(arrangeIndianSizes({ ...jeans, code: 'new' }, []).variantWaist).toEqual(['28', '30', '34']);
});

test.each([undefined, '', 'not JSON', '{"S": 1}'])('an invalid list of letter sizes counts as empty: %s', (text) =>
  expect(parseLetterSizes(text)).toEqual([]),
);
