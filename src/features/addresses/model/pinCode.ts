import { stateArray } from '@/commerce/regions';
import type { CheckedPinCode } from '@/data/merak/misc';

/** Whether parcels reach a place. What was asked about another code, on a product page perhaps, says nothing of it. */
export function isReached(check: Partial<CheckedPinCode> | undefined, pinCode: unknown): boolean | undefined {
  if (!pinCode || check?.checkedPinCode !== pinCode) return undefined;
  return Boolean(check.delivery_codes?.length);
}

/** The state in which the delivery service finds the code. It has short names of its own for some. */
export function stateOfPinCode({ delivery_codes: [found] = [] }: Partial<CheckedPinCode>) {
  const { country_code, state_code = '' } = found?.postal_code ?? {};
  return stateArray.find(
    ({ country, deliveryCode }) => country === country_code && deliveryCode?.split(',').includes(state_code),
  );
}
