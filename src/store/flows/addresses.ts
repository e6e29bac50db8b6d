import { isSameAddress } from '@/commerce/addressRules';
import { vellsDataSource } from '@/data';
import type { AddressToVerify } from '@/data/misc';
import type { NewAddress } from '@/data/user';
import type { Address } from '@/records/address';
import { flow } from '../flow';
import type { Dispatch } from '../scheme/record';
import { addressActionCreators } from '../slices/member';
import { confirmed } from './favorites';

export const fetchSavedAddressesChainActionCreator = flow({
  request: addressActionCreators.fetchSavedAddresses,
  call: () => vellsDataSource.user.fetchSavedAddresses(),
  data: (addresses) => addresses,
});

/**
 * The shop may have taken an address although the answer was lost, or what was read after it: whoever tries again gets
 * that one, and not a second. `finish` ends the attempt.
 */
export function addingOnce(
  add: (address: NewAddress) => Promise<Address>,
  read: () => Promise<readonly (Address | undefined)[]>,
) {
  let tried: NewAddress | undefined;
  return {
    async add(address: NewAddress): Promise<Address> {
      const isRepeated = tried !== undefined && isSameAddress(tried, address);
      tried = address;
      const found = isRepeated && (await read()).find((known) => known && isSameAddress(known, address));
      return found || add(address);
    },
    finish() {
      tried = undefined;
    },
  };
}

const readSaved = async () => (await vellsDataSource.user.fetchSavedAddresses()).addresses;
const addition = addingOnce((address) => vellsDataSource.user.addSavedAddress(address), readSaved);

/**
 * False for callers who read the addresses themselves, and where they can't be read now: that request tells why, and what
 * was changed is changed.
 */
const refresh = async (_reply: unknown, dispatch: Dispatch, [, skipRefresh]: [unknown, skipRefresh?: boolean]) =>
  !skipRefresh && fetchSavedAddressesChainActionCreator(dispatch).catch(() => false as const);

export const addSavedAddressChainActionCreator = flow({
  request: addressActionCreators.addSavedAddress,
  call: (address: NewAddress, _skipRefresh?: boolean) => addition.add(address),
  result: refresh,
  after: addition.finish,
});

export const updateSavedAddressChainActionCreator = flow({
  request: addressActionCreators.updateSavedAddress,
  call: (address: Address, _skipRefresh?: boolean) => vellsDataSource.user.updateSavedAddress(address),
  result: refresh,
});

export const removeSavedAddressChainActionCreator = flow({
  request: addressActionCreators.removeSavedAddress,
  call: ({ id }: Pick<Address, 'id'>, _skipRefresh?: boolean) =>
    confirmed(vellsDataSource.user.removeSavedAddress({ id }), async () =>
      (await readSaved()).every((address) => address.id !== id),
    ),
  result: refresh,
});

export const verifyAddressChainActionCreator = flow({
  request: addressActionCreators.verifyAddress,
  call: (address: AddressToVerify) => vellsDataSource.misc.verifyAddress(address),
});
