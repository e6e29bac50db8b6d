import { enterEnvironment } from '@/env/testing';
import type { Availability } from './availability';
import { isDeliveryModeValid, isDeliveryModeValidVKE } from './deliveryModes';

beforeEach(() => enterEnvironment('vka_local'));

const ground = { code: 'ground-net', name: 'Ground' };
const twoDay = { code: 'secondday-ups-gross', name: 'Second Day' };
const overnight = { code: 'overnight', name: 'Overnight' };
const standard = { code: 'std', name: 'Standard' };
const sameDay = { ...standard, omsShipCode: 'SDDY' };
const modes = [ground, twoDay, overnight, sameDay, undefined];

const storeStock: Availability[] = [{ dcGroupQuantity: 0, atcQuantity: 2 }];
const uncheckedStock: Availability[] = [{ skipRequest: true }];
const twoDayReservation = { show2Day: true };

type ValidityArguments = [paypalExpress?: boolean, checked?: Availability[], reserved?: object, isAhead?: boolean];

test.each<[string, ValidityArguments, object[]]>([
  ['the warehouse ships', [], [ground, twoDay, overnight]],
  ['a store ships', [false, storeStock], [ground]],
  ['a store ships within two days', [false, storeStock, twoDayReservation], [ground, twoDay]],
  ['PayPal express', [true, []], [ground]],
  ['the stock was not checked', [false, uncheckedStock], [ground, twoDay, overnight]],
  ['nothing was reserved', [false, storeStock, { skipRequest: true }], [ground, twoDay, overnight]],
  ['PayPal express without a stock check', [true, uncheckedStock, twoDayReservation], [ground]],
  ['a pre-order or back-order', [false, [], twoDayReservation, true], [ground]],
])('delivery modes in the Americas: %s', (_what, bag, valid) => {
  expect(modes.filter((mode) => isDeliveryModeValid(mode, ...bag))).toEqual(valid);
});

test('after a stock check, India offers only its standard delivery mode; without one, it offers all modes', () => {
  enterEnvironment('merak_local');
  const valid = (...bag: [boolean?, Availability[]?, { skipRequest: boolean }?]) =>
    [...modes, standard].filter((mode) => isDeliveryModeValid(mode, ...bag));
  expect(valid()).toEqual([standard]);
  expect(valid(false, [], { skipRequest: true })).toEqual([standard]);
  expect(valid(false, uncheckedStock)).toEqual([ground, twoDay, overnight, standard]);
});

test.each([
  ['the warehouse has the products', [], true, true],
  ['stores do not ship', storeStock, false, true],
  ['a store ships, but not with this mode', storeStock, true, false],
  ['the stock was not checked', [...storeStock, ...uncheckedStock], true, true],
])('delivery modes in Europe: %s', (_when, availabilities, isSfsEligible, isValid) => {
  expect(isDeliveryModeValidVKE(overnight, availabilities, isSfsEligible, 'ground-net')).toBe(isValid);
  expect(isDeliveryModeValidVKE(ground, availabilities, isSfsEligible, 'ground-net')).toBe(true);
  expect(isDeliveryModeValidVKE({ ...overnight, supportsSfs: true }, availabilities, isSfsEligible)).toBe(true);
  expect(isDeliveryModeValidVKE(undefined, availabilities, isSfsEligible)).toBe(false);
});
