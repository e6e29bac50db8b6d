import { act, renderHook } from '@testing-library/react-native';
import { countryArray } from '@/core/countries';
import { vkeDataSource } from '@/data';
import type { FormHandle } from '@/ui/forms';
import { useEuropeanShopSettings } from './useEuropeanShopSettings';

const findCountry = (isoCode: string) => countryArray.find((country) => country.isoCode === isoCode) as never;

test('the form uses only the shop settings of the country that was chosen last', async () => {
  const answers: Record<string, (store: object) => void> = {};
  jest.spyOn(vkeDataSource.misc, 'fetchBaseStore').mockImplementation(
    ({ isoCode }) =>
      new Promise((resolve) => {
        answers[isoCode] = resolve as never;
      }),
  );
  let values: object = { language: '', loyaltyRequired: true };
  const setValues = (change: (now: object) => object) => {
    values = change(values);
  };
  const formik = { values, setValues } as unknown as FormHandle & { values: { language: '' } };
  const { result } = await renderHook(() => useEuropeanShopSettings(formik));

  await act(async () => {
    void result.current.changeCountry(findCountry('DE'));
    void result.current.changeCountry(findCountry('FR'));
  });
  expect(result.current.isAsking).toBe(true);
  await act(async () => answers.FR?.({ loyaltySystem: 'ALLDAY' }));
  expect(result.current.isAsking).toBe(false);
  await act(async () => answers.DE?.({ loyaltySystem: 'GOLDLOOP_GLOBAL' }));
  expect(values).toMatchObject({ loyaltyRequired: false });
});
