import isEqual from 'lodash/isEqual';
import { isOwnChoice } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { endWithPerson } from '@/core/person';
import { vellsDataSource } from '@/data';
import type { GiftCardContact } from '@/data/delivery';
import type { NewAddress } from '@/data/user';
import type { Address } from '@/records/address';
import type { PickupDetails } from '@/records/cart';
import { flow } from '../flow';
import type { Dispatch } from '../scheme/record';
import { cartActionCreators } from '../slices/cart';
import { cncActionCreators, pickupContactInfoActionCreators } from '../slices/stores';
import { fetchCartChainActionCreator, refreshCart } from './cart';

/** Where the bag goes, and how. */

export const setDeliveryModeChainActionCreator = flow({
  request: cartActionCreators.setDeliveryMode,
  call: (mode: { modeId: string }) => vellsDataSource.cart.setDeliveryMode(mode),
  result: refreshCart,
});

/** Has no request of its own. */
export const fetchDeliveryModesActioniCreator = flow({
  request: cartActionCreators.setDeliveryMode,
  call: () => vellsDataSource.cart.fetchDeliveryModes(),
  result: ({ deliveryModes }) => deliveryModes ?? [],
  after: (modes, dispatch) => cartActionCreators.setDeliveryModes(dispatch, modes),
});

export const setShippingAddressChainActionCreator = flow({
  request: cartActionCreators.setShippingAddress,
  call: ({ address }: { address?: Partial<Address> }) =>
    vellsDataSource.cart.setShippingAddress({ addressId: address?.id ?? 'never' }),
  result: refreshCart,
});

/** Nobody can order meanwhile, as the bag is still sent there. */
export const forgetShippingAddress = flow({
  request: cartActionCreators.setShippingAddress,
  call: () => vellsDataSource.cart.removeDeliveryAddress().catch(ignore),
  result: refreshCart,
});

/** The answer to the change itself is wanted, once the bag is read. */
async function refreshAfter<Reply>(reply: Reply, dispatch: Dispatch): Promise<Reply> {
  await fetchCartChainActionCreator(dispatch);
  return reply;
}

/** An address that was used once is in no address book, where the shop could find it. */
export async function sendAgainTo(address: Address, asked: NewAddress): Promise<Address> {
  const { cart } = vellsDataSource;
  const checkPerson = endWithPerson();
  try {
    await cart.setShippingAddress({ addressId: address.id });
    return address;
  } catch (error) {
    if (isOwnChoice(error)) throw error;
    checkPerson();
    return cart.addAndSetShippingAddress(asked);
  }
}

/** What the shop has taken while the bag could not be read: whoever tries again gets no second one. */
let taken: { asked: NewAddress; address: Address } | undefined;

/** Gives the address, which has an id now. */
export const addAndSetShippingAddressActionCreator = flow({
  request: cartActionCreators.addAndSetShippingAddress,
  call: async (asked: NewAddress) => {
    const known = isEqual(taken?.asked, asked) ? taken?.address : undefined;
    // By now the bag may go elsewhere again.
    const address = await (known ? sendAgainTo(known, asked) : vellsDataSource.cart.addAndSetShippingAddress(asked));
    taken = { asked, address };
    return address;
  },
  result: refreshAfter,
  after: () => {
    taken = undefined;
  },
});

export const updateToDeliveryChainActionCreator = flow({
  request: cartActionCreators.updateToDelivery,
  call: () => vellsDataSource.cart.updateToDelivery(),
});

export const markDeliveryBopisOnlyChainActionCreator = flow({
  request: cartActionCreators.markDeliveryBopisOnly,
  call: (options: { refreshCart: boolean }) => vellsDataSource.cart.markDeliveryBopisOnly(options),
});

export const personalInformationDetailsChainActionCreator = flow({
  request: cartActionCreators.addPersonalInformation,
  call: (contact: GiftCardContact) => vellsDataSource.cart.addPersonalInformation(contact),
});

export async function getCartInventoryChainActionCreator(dispatch: Dispatch, store: { storeId: string }) {
  const inventory = await vellsDataSource.cart.getCartInventory(store);
  cartActionCreators.setCartInventory(dispatch, inventory.entryInventory);
  return inventory;
}

export const pickupInfoChainActionCreator = flow({
  request: cartActionCreators.pickupInfo,
  call: (details: PickupDetails) => vellsDataSource.cart.pickupInfo(details),
});

export const fetchPickUpLocationsChainActionCreator = flow({
  request: cncActionCreators.fetchPickupLocations,
  call: (search: { searchCriteria: string }) => vellsDataSource.cnc.fetchPickUpLocation(search),
  data: (pickUpLocations, _reply, [{ searchCriteria }]) => ({ pickUpLocations, searchString: searchCriteria }),
});

export const postPickUpContactChainActionCreator = flow({
  request: pickupContactInfoActionCreators.addPickupContactInfo,
  call: (contact: object) => vellsDataSource.pickupContactInfo.PostPickUpLocation(contact),
  result: refreshAfter,
});
