import { tr } from '@/i18n';
import { earningAmount } from './earningAmount';

const { NumberFormat } = Intl;

/** As strict as Android's script engine. */
function StrictFormat(locale: string, options: Intl.NumberFormatOptions = {}) {
  const { currency, minimumFractionDigits = currency ? 2 : 0, maximumFractionDigits = 3 } = options;
  if (maximumFractionDigits < minimumFractionDigits) throw new RangeError('Invalid number value !');
  return new NumberFormat(locale, options);
}

test.each([
  ['EUR', 'euro'],
  ['GBP', '£1'],
  ['CZK', 'CZK 25'],
])('ten coins for %s are for %s, on Android, too', (currency, amount) => {
  const format = jest.spyOn(Intl, 'NumberFormat').mockImplementation(StrictFormat as typeof NumberFormat);
  expect(earningAmount(tr, currency).replace(/\s/, ' ')).toBe(amount);
  format.mockRestore();
});
