import { tr } from '@/i18n';
import { pickupService, stockLevel } from './stock';

test.each([
  [undefined, undefined],
  [Number.NaN, undefined],
  [0, 'none'],
  [1, 'few'],
  [4, 'few'],
  [5, 'enough'],
])('%s units are "%s"', (quantity, level) => expect(stockLevel(quantity)).toBe(level));

const [both, isBopis] = [{ isBopis: true, isCurbsideAllowed: true }, true];
test.each([
  [{ ...both, isInstorePickupAllowed: true }, 'Curbside Pickup Available'],
  [{ ...both, isInstorePickupAllowed: false }, 'Curbside Pickup Only'],
  // The shop's own record of a store does not say.
  [both, 'Curbside Pickup Available'],
  [{ isBopis }, undefined],
  [{ isCurbsideAllowed: true }, 'In-Store Purchases Only'],
])('%j hands orders out so: %s', (store, label) => {
  const service = pickupService(store);
  expect(service && tr.string(service.label)).toBe(label);
});
