import { stateArray } from '@/commerce/regions';
import type { CheckedPinCode } from '@/data/merak/misc';

/**
 * Whether parcels can be delivered to this pin code. Undefined if `check` belongs to another code, for example from a
 * product page.
 */
export function isDeliverable(check: Partial<CheckedPinCode> | undefined, pinCode: unknown): boolean | undefined {
  if (!pinCode || check?.checkedPinCode !== pinCode) return undefined;
  return Boolean(check.delivery_codes?.length);
}

/**
 * Returns the state that the delivery service has found for the pin code. The service uses its own codes for some
 * states.
 */
export function stateOfPinCode({ delivery_codes: [found] = [] }: Partial<CheckedPinCode>) {
  const { country_code, state_code = '' } = found?.postal_code ?? {};
  return stateArray.find(
    ({ country, deliveryCode }) => country === country_code && deliveryCode?.split(',').includes(state_code),
  );
}
