import { isRejectedPostalCode, isSameAddress } from '@/commerce/addressRules';
import { usualMode } from '@/commerce/deliveryModes';
import { createAndLogVellsError, isVague, type VellsErrorType, type VellsException } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { endWithPerson, personHasGone, rememberPerson } from '@/core/person';
import { onlyOnce } from '@/core/waiting';
import { vellsDataSource } from '@/data';
import { whilePaying } from '@/data/ledger';
import type { NewAddress } from '@/data/user';
import { tr, trKeys } from '@/i18n';
import type { PaymentResponse } from '@/platform/payments';
import type { Dispatch } from '../scheme/record';
import type { RequestActions } from '../scheme/requests';
import { type CartData, cartActionCreators } from '../slices/cart';
import { getState } from '../state';
import { fetchCartChainActionCreator } from './cart';
import { addAndSetShippingAddressActionCreator, sendAgainTo, setDeliveryModeChainActionCreator } from './delivery';
import { gatherPickups, hasSameGoods, isAsShown } from './shownBag';
import { isVerified, needsVerification, readWalletOrder, type WalletOrder, type WalletPurchase } from './wallet';
import { walletTrade } from './walletTrades';

const refuse = (errorType: VellsErrorType) => createAndLogVellsError({ devNote: 'Wallet', errorType });

const sendTo = (address?: CartData['deliveryAddress']) =>
  address
    ? sendAgainTo(address, { ...address, visibleInAddressBook: false, defaultAddress: false })
    : vellsDataSource.cart.removeDeliveryAddress();

/** Where nobody can tell what the bag holds, it counts as one without an address: the shopper is to see where it goes. */
function readAnew(dispatch: Dispatch) {
  const checkPerson = endWithPerson();
  return fetchCartChainActionCreator(dispatch).catch(() => {
    checkPerson();
    cartActionCreators.forceUpdate(dispatch, { deliveryAddress: undefined });
  });
}

/** Wallets write into the bag what the shopper only looks at. Gives it back as it was. */
async function giveBack(dispatch: Dispatch, { deliveryAddress, deliveryMode, guid }: CartData) {
  const checkPerson = endWithPerson();
  const now = await readAnew(dispatch);
  // It may have become an order, and this the next bag.
  if (!now || now.guid !== guid) return;
  const isElsewhere = !isSameAddress(now.deliveryAddress ?? {}, deliveryAddress ?? {});
  if (!isElsewhere && now.deliveryMode?.code === deliveryMode?.code) return;
  if (isElsewhere) await sendTo(deliveryAddress).catch(ignore);
  checkPerson();
  if (deliveryMode) await vellsDataSource.cart.setDeliveryMode({ modeId: deliveryMode.code }).catch(ignore);
  await readAnew(dispatch);
}

/** After a payment that has come to nothing. `isChanged`: the bag may be another one since. */
async function tidyUp(dispatch: Dispatch, bag: CartData, reason: VellsErrorType, isChanged: boolean) {
  // The new total is that of the wallet's address: with it, the next sheet shows what will be charged. And what may be an
  // order by now is not to be changed.
  if (reason === 'BagChanged' || reason === 'PaymentUnsettled') await readAnew(dispatch);
  else if (isChanged) await giveBack(dispatch, bag);
  if (reason === 'BagChanged') await gatherPickups(dispatch);
}

/** The way of delivery may have been chosen for something else. */
const isTooFast = (order: WalletOrder, { deliveryMode }: CartData) =>
  Boolean(deliveryMode && !order.pickupOnly && !walletTrade().offers(order)(deliveryMode.code));

/** Stores only send to addresses that exist, and not everywhere. Tells whether this one is known. */
async function check(dispatch: Dispatch, order: WalletOrder, address: NewAddress) {
  const { looksUp, refusesPostalCodes } = walletTrade();
  if (!looksUp(order)) return false;
  const isKnown = await isVerified(dispatch, address);
  if (!needsVerification(order)) return isKnown;
  if (!isKnown) throw refuse('UnverifiedAddress');
  const { rejectedSfsPostcodes } = getState().baseStore.data;
  if (refusesPostalCodes && isRejectedPostalCode(rejectedSfsPostcodes?.postcode, address.postalCode))
    throw refuse('RejectedPostalCode');
  return true;
}

type Delivery = {
  address: NewAddress;
  /** The sheet has asked about its postal code. */
  isPlaceKnown?: boolean;
  /** Tells the shop of it in the wallet's own way, too. */
  tell?: (kept: { defaultAddress: boolean; avsVerified: boolean }) => Promise<unknown>;
};

/** Has the bag go where the wallet says, this time only, and sets it aside. */
export async function deliver(dispatch: Dispatch, order: WalletOrder, { address, isPlaceKnown, tell }: Delivery) {
  const avsVerified = (await check(dispatch, order, address)) || Boolean(isPlaceKnown);
  const { allocatedOrderNumber, cartEntries: entries, pickupOnly } = order;
  if (!pickupOnly) {
    const kept = { defaultAddress: false, avsVerified };
    await tell?.(kept);
    await addAndSetShippingAddressActionCreator(dispatch, { ...address, visibleInAddressBook: false, ...kept });
  } else await fetchCartChainActionCreator(dispatch);
  // The sheet may have been open for a while.
  if (!hasSameGoods(getState().cart.data, { entries })) throw refuse('BagChanged');
  const wanted = { allocatedOrderNumber, entries, avsVerified, isESW: false };
  return { avsVerified, reservationDetails: await walletTrade().reserve(dispatch, wanted) };
}

/** The sheet says how it ended once that is certain, and the next screen waits until it has. */
async function closeSheet<Purchase>(
  { complete }: Pick<PaymentResponse, 'complete'>,
  pay: () => Promise<Purchase>,
): Promise<Purchase> {
  // The shopper has agreed already, however long his address takes, and may have left the bag.
  const purchase = await whilePaying(pay).catch((error) => {
    complete('fail').catch(ignore);
    throw error;
  });
  complete('success').catch(ignore);
  await new Promise((resolve) => setTimeout(resolve, 1700));
  return purchase;
}

/** What the shopper has agreed to. `total`: what the sheet has shown last. */
type Agreed = { response: Pick<PaymentResponse, 'complete'>; total?: string };

type Wallet<Sheet, Agreement extends Agreed> = {
  request: RequestActions<object>;
  /** What the shopper reads of failures that say nothing to him. */
  unavailable: VellsErrorType;
  readSheet: () => Promise<Sheet>;
  totalOf: (sheet: Sheet) => string | undefined;
  /** Fails with "AbortError" when the shopper closes it. */
  show: (order: WalletOrder, sheet: Sheet) => Promise<Agreement>;
  /** From the sheet to the order. `requireTotal` comes right before the payment: he pays what the sheet has shown. */
  pay: (
    dispatch: Dispatch,
    order: WalletOrder,
    agreed: Agreement,
    requireTotal: () => Promise<void>,
  ) => Promise<WalletPurchase>;
};

/** Somebody who has paid in vain has to know whether it was his card, and that he can pay otherwise. */
function explain(error: Partial<VellsException>, errorType: VellsErrorType) {
  if (!isVague(error.uiMessage)) return createAndLogVellsError(error);
  // The back end has read the payment and said no.
  const uiMessageOverwrite = error.responseStatus === 400 ? tr.string(trKeys.Checkout.PAYMENT_ERROR) : undefined;
  return createAndLogVellsError({ devNote: 'Wallet', errorType, uiMessageOverwrite });
}

const turnedBack = () => new Error('AbortError');

/**
 * One attempt to pay with a wallet. False when the shopper turns back: he closes the sheet, or has left the page before it
 * could open, and may be paying otherwise by then. `isInView`: whether he is still where he has pressed.
 */
export const walletFlow = <Sheet, Agreement extends Agreed>(wallet: Wallet<Sheet, Agreement>) =>
  onlyOnce(async (dispatch: Dispatch, isInView: () => boolean = () => true): Promise<WalletPurchase | false> => {
    const { request, unavailable, readSheet, totalOf, show, pay } = wallet;
    const isSamePerson = rememberPerson();
    const checkPerson = endWithPerson();
    const order = readWalletOrder();
    const bag = getState().cart.data;
    let isChanged = false;
    request.start(dispatch);
    try {
      if (!(await isAsShown(bag))) throw refuse('BagChanged');
      // The sheet has to begin with a way by which the bag can be sent.
      isChanged = isTooFast(order, bag);
      if (isChanged) await setDeliveryModeChainActionCreator(dispatch, { modeId: usualMode });
      const sheet = await readSheet();
      checkPerson();
      if (!isInView()) throw turnedBack();
      isChanged = true;
      const agreed = await show(order, sheet);
      const requireTotal = async () => {
        const total = totalOf(await readSheet());
        checkPerson();
        if (Number(agreed.total ?? 0) !== Number(total ?? 0)) throw refuse('BagChanged');
      };
      const placed = await closeSheet(agreed.response, async () => {
        checkPerson();
        return pay(dispatch, order, agreed, requireTotal);
      });
      cartActionCreators.init(dispatch);
      return placed;
    } catch (error) {
      const { errorType, message } = error as VellsException;
      if (isSamePerson()) await tidyUp(dispatch, bag, errorType, isChanged).catch(ignore);
      if (!isSamePerson()) {
        request.init(dispatch);
        throw personHasGone();
      }
      if (message === 'AbortError') {
        request.init(dispatch);
        return false;
      }
      request.fail(dispatch, explain(error as Partial<VellsException>, unavailable));
      throw error;
    }
  });
