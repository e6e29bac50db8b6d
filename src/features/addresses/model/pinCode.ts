import { stateArray } from '@/commerce/regions';
import type { CheckedPinCode } from '@/data/merak/misc';

/**
 * Whether parcels can be delivered to this pin code. Undefined if `lastCheck` belongs to another code, for example from
 * a product page.
 */
export function canDeliverToPinCode(
  lastCheck: Partial<CheckedPinCode> | undefined,
  pinCode: unknown,
): boolean | undefined {
  if (!pinCode || lastCheck?.checkedPinCode !== pinCode) return undefined;
  return Boolean(lastCheck.delivery_codes?.length);
}

/**
 * Returns the state that the delivery service has found for the pin code. For some states, the service has its own
 * code, so this compares `deliveryCode`.
 */
export function findStateOfPinCode({ delivery_codes: [deliveryRecord] = [] }: Partial<CheckedPinCode>) {
  const { country_code, state_code = '' } = deliveryRecord?.postal_code ?? {};
  return stateArray.find(
    ({ country, deliveryCode }) => country === country_code && deliveryCode?.split(',').includes(state_code),
  );
}
