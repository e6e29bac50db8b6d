import isEqual from 'lodash/isEqual';
import minBy from 'lodash/minBy';
import { isBopisOnlyCart, isCartContainsEGiftCard } from '@/commerce/entries';
import { isUserCancelled } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { createPersonGuard } from '@/core/person';
import { vellsDataSource } from '@/data';
import type { GiftCardContact } from '@/data/delivery';
import type { NewAddress } from '@/data/savedAddresses';
import type { Address } from '@/records/address';
import type { Cart, DeliveryMode, PickupDetails } from '@/records/cart';
import { flow } from '../flow';
import type { Dispatch } from '../scheme/record';
import { cartActionCreators } from '../slices/cart';
import { cncActionCreators, pickupContactInfoActionCreators } from '../slices/stores';
import { getState } from '../state';
import { fetchCartChainActionCreator, refreshCart } from './cart';

export const setDeliveryModeChainActionCreator = flow({
  request: cartActionCreators.setDeliveryMode,
  call: (mode: { modeId: string }) => vellsDataSource.cart.setDeliveryMode(mode),
  result: refreshCart,
});

/** Uses the request name `setDeliveryMode`, because the slice has none for reading the delivery modes. */
const readDeliveryModes = flow({
  request: cartActionCreators.setDeliveryMode,
  call: () => vellsDataSource.cart.fetchDeliveryModes(),
  result: ({ deliveryModes }) => deliveryModes ?? [],
  after: (modes, dispatch) => cartActionCreators.setDeliveryModes(dispatch, modes),
});

const getCost = ({ deliveryCost }: DeliveryMode) => deliveryCost?.value ?? 0;

/**
 * Selects standard delivery, or else the cheapest one, if the bag needs a delivery mode and has none. The shop does not
 * select one itself, and refuses an order without one. Resolves to the current bag.
 */
async function selectMissingDeliveryMode(dispatch: Dispatch, modes: DeliveryMode[], bag: Cart): Promise<Cart> {
  const standardCode = getState().baseStore.data.defaultDeliveryMode?.code;
  const mode = modes.find(({ code }) => code === standardCode) ?? minBy(modes, getCost);
  const isSent = !isBopisOnlyCart(bag.entries) && !isCartContainsEGiftCard(bag.entries);
  return mode && isSent && !bag.deliveryMode ? setDeliveryModeChainActionCreator(dispatch, { modeId: mode.code }) : bag;
}

/**
 * Resolves to the delivery modes that the shop offers for the bag, and selects one if none is selected. If that fails,
 * the shopper can still choose one in the checkout, or change the address.
 */
export async function fetchDeliveryModesActioniCreator(dispatch: Dispatch): Promise<DeliveryMode[]> {
  const modes = await readDeliveryModes(dispatch);
  // The stored bag may be older than a choice on another phone, so it is read again first.
  if (modes.length > 0 && !getState().cart.data.deliveryMode)
    await fetchCartChainActionCreator(dispatch)
      .then((bag) => selectMissingDeliveryMode(dispatch, modes, bag))
      .catch(ignore);
  return modes;
}

/**
 * Reads the bag after its address may have changed. The shop offers delivery modes only for a bag with an address, and
 * not all of them for every address. The address is already saved, so it does not count as failed if the delivery mode
 * cannot be read or selected. The checkout then repeats it, or asks the shopper to choose one.
 */
export async function refreshCartAndDelivery(_reply: unknown, dispatch: Dispatch): Promise<Cart> {
  const readingModes = readDeliveryModes(dispatch).catch((): DeliveryMode[] => []);
  const [bag, modes] = await Promise.all([fetchCartChainActionCreator(dispatch), readingModes]);
  return selectMissingDeliveryMode(dispatch, modes, bag).catch(() => bag);
}

export const setShippingAddressChainActionCreator = flow({
  request: cartActionCreators.setShippingAddress,
  call: ({ address }: { address?: Partial<Address> }) =>
    vellsDataSource.cart.setShippingAddress({ addressId: address?.id ?? 'never' }),
  result: refreshCartAndDelivery,
});

/** While this runs, the shopper cannot order, because the order would still go to the old address. */
export const removeShippingAddress = flow({
  request: cartActionCreators.setShippingAddress,
  call: () => vellsDataSource.cart.removeDeliveryAddress().catch(ignore),
  result: refreshCartAndDelivery,
});

/** Reads the bag again, then resolves to the reply of the change. */
async function refreshCartAndKeepReply<Reply>(reply: Reply, dispatch: Dispatch): Promise<Reply> {
  await refreshCartAndDelivery(reply, dispatch);
  return reply;
}

/**
 * Sets an earlier address in the bag again. The shop finds an address by its id only if it is in the address book. Any
 * other address must be sent again in full.
 */
export async function setAddressAgain(address: Address, newAddress: NewAddress): Promise<Address> {
  const { cart } = vellsDataSource;
  const checkPerson = createPersonGuard();
  try {
    await cart.setShippingAddress({ addressId: address.id });
    return address;
  } catch (error) {
    if (isUserCancelled(error)) throw error;
    checkPerson();
    return cart.addAndSetShippingAddress(newAddress);
  }
}

/**
 * An address that the shop has saved although reading the bag failed. A retry reuses it, so that it is not saved twice.
 */
let savedAddress: { sentAddress: NewAddress; address: Address } | undefined;

/** Resolves to the address with its new id. */
export const addAndSetShippingAddressActionCreator = flow({
  request: cartActionCreators.addAndSetShippingAddress,
  call: async (newAddress: NewAddress) => {
    const earlierAddress = isEqual(savedAddress?.sentAddress, newAddress) ? savedAddress?.address : undefined;
    // The bag may have another address by now, so the saved address is set again.
    const address = await (earlierAddress
      ? setAddressAgain(earlierAddress, newAddress)
      : vellsDataSource.cart.addAndSetShippingAddress(newAddress));
    savedAddress = { sentAddress: newAddress, address };
    return address;
  },
  result: refreshCartAndKeepReply,
  after: () => {
    savedAddress = undefined;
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
  result: refreshCartAndKeepReply,
});
