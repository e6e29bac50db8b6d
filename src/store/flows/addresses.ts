import { vellsDataSource } from '@/data';
import type { AddressToVerify } from '@/data/misc';
import type { NewAddress } from '@/data/savedAddresses';
import type { Address } from '@/records/address';
import { flow } from '../flow';
import type { Dispatch } from '../scheme/record';
import { addressActionCreators } from '../slices/member';

export const fetchSavedAddressesChainActionCreator = flow({
  request: addressActionCreators.fetchSavedAddresses,
  call: () => vellsDataSource.user.fetchSavedAddresses(),
  data: (addresses) => addresses,
});

/**
 * Reads the addresses again, unless `skipRefresh` says that the caller does so. Resolves to the addresses, or to false
 * if they were not read. Never rejects, because the shop has already saved the change.
 */
const refreshAddresses = async (
  _reply: unknown,
  dispatch: Dispatch,
  [, skipRefresh]: [unknown, skipRefresh?: boolean],
) => !skipRefresh && fetchSavedAddressesChainActionCreator(dispatch).catch(() => false as const);

/** Resolves to the address with its new id. */
export const addSavedAddressChainActionCreator = flow({
  request: addressActionCreators.addSavedAddress,
  call: (address: NewAddress, _skipRefresh?: boolean) => vellsDataSource.user.addSavedAddress(address),
  result: async (added, dispatch, values) => {
    await refreshAddresses(added, dispatch, values);
    return added;
  },
});

export const updateSavedAddressChainActionCreator = flow({
  request: addressActionCreators.updateSavedAddress,
  call: (address: Address, _skipRefresh?: boolean) => vellsDataSource.user.updateSavedAddress(address),
  result: refreshAddresses,
});

export const removeSavedAddressChainActionCreator = flow({
  request: addressActionCreators.removeSavedAddress,
  call: ({ id }: Pick<Address, 'id'>, _skipRefresh?: boolean) => vellsDataSource.user.removeSavedAddress({ id }),
  result: refreshAddresses,
});

export const verifyAddressChainActionCreator = flow({
  request: addressActionCreators.verifyAddress,
  call: ({ line1 = '', town = '', postalCode = '', country = { isocode: '' }, ...rest }: Partial<AddressToVerify>) =>
    vellsDataSource.misc.verifyAddress({ ...rest, line1, town, postalCode, country }),
});
