import { tr } from '@/i18n';
import { getPickupService, getStockLevel } from './stock';

test.each([
  [undefined, undefined],
  [Number.NaN, undefined],
  [0, 'none'],
  [1, 'few'],
  [4, 'few'],
  [5, 'enough'],
])('a stock of %s has the level "%s"', (quantity, level) => expect(getStockLevel(quantity)).toBe(level));

const [both, isBopis] = [{ isBopis: true, isCurbsideAllowed: true }, true];
test.each([
  [{ ...both, isInstorePickupAllowed: true }, 'Curbside Pickup Available'],
  [{ ...both, isInstorePickupAllowed: false }, 'Curbside Pickup Only'],
  // The shop's own store records have no `isInstorePickupAllowed`, so a missing value must count as true.
  [both, 'Curbside Pickup Available'],
  [{ isBopis }, undefined],
  [{ isCurbsideAllowed: true }, 'In-Store Purchases Only'],
])('a store with %j shows the pickup service "%s"', (store, label) => {
  const service = getPickupService(store);
  expect(service && tr.string(service.label)).toBe(label);
});
