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

const fromStore: Availability[] = [{ dcGroupQuantity: 0, atcQuantity: 2 }];
const skipped: Availability[] = [{ skipRequest: true }];
const inTwoDays = { show2Day: true };

type Rest = [paypalExpress?: boolean, checked?: Availability[], reserved?: object, isAhead?: boolean];

test.each<[string, Rest, object[]]>([
  ['anything else', [], [ground, twoDay, overnight]],
  ['what a store sends', [false, fromStore], [ground]],
  ['what a store sends in two days', [false, fromStore, inTwoDays], [ground, twoDay]],
  ['PayPal express', [true, []], [ground]],
  ['what nobody has checked', [false, skipped], [ground, twoDay, overnight]],
  ['what nobody has reserved', [false, fromStore, { skipRequest: true }], [ground, twoDay, overnight]],
  ['PayPal express that nobody has checked', [true, skipped, inTwoDays], [ground]],
  ['what is ordered ahead', [false, [], inTwoDays, true], [ground]],
])('the Americas send %s', (_what, bag, valid) => {
  expect(modes.filter((mode) => isDeliveryModeValid(mode, ...bag))).toEqual(valid);
});

test('India has one way, whatever the reservation says', () => {
  enterEnvironment('merak_local');
  const valid = (...bag: [boolean?, Availability[]?, { skipRequest: boolean }?]) =>
    [...modes, standard].filter((mode) => isDeliveryModeValid(mode, ...bag));
  expect(valid()).toEqual([standard]);
  expect(valid(false, [], { skipRequest: true })).toEqual([standard]);
  expect(valid(false, skipped)).toEqual([ground, twoDay, overnight, standard]);
});

test.each([
  ['the warehouse has it', [], true, true],
  ['stores do not send', fromStore, false, true],
  ['a store sends it, but not this way', fromStore, true, false],
  ['nobody has checked', [...fromStore, ...skipped], true, true],
])('Europe, %s', (_when, availabilities, isSfsEligible, isValid) => {
  expect(isDeliveryModeValidVKE(overnight, availabilities, isSfsEligible, 'ground-net')).toBe(isValid);
  expect(isDeliveryModeValidVKE(ground, availabilities, isSfsEligible, 'ground-net')).toBe(true);
  expect(isDeliveryModeValidVKE({ ...overnight, supportsSfs: true }, availabilities, isSfsEligible)).toBe(true);
  expect(isDeliveryModeValidVKE(undefined, availabilities, isSfsEligible)).toBe(false);
});
