import { isRejectedPostalCode, isSameAddress } from '@/commerce/addressRules';
import { standardDeliveryMode } from '@/commerce/deliveryModes';
import { createAndLogVellsError, isVague, type VellsErrorType, type VellsException } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { createPersonGuard, personHasGone, rememberPerson } from '@/core/person';
import { singleFlight } from '@/core/waiting';
import { vellsDataSource } from '@/data';
import { whilePaying } from '@/data/paymentRecord';
import type { NewAddress } from '@/data/user';
import { tr, trKeys } from '@/i18n';
import type { PaymentResponse } from '@/platform/payments';
import type { Dispatch } from '../scheme/record';
import type { RequestActions } from '../scheme/requests';
import { type CartData, cartActionCreators } from '../slices/cart';
import { getState } from '../state';
import { gatherPickups, hasSameGoods, isAsShown } from './bagComparison';
import { fetchCartChainActionCreator } from './cart';
import { addAndSetShippingAddressActionCreator, sendAgainTo, setDeliveryModeChainActionCreator } from './delivery';
import { isVerified, needsVerification, readWalletOrder, type WalletOrder, type WalletPurchase } from './wallet';
import { walletEdition } from './walletEditions';

const refuse = (errorType: VellsErrorType) => createAndLogVellsError({ devNote: 'Wallet', errorType });

const sendTo = (address?: CartData['deliveryAddress']) =>
  address
    ? sendAgainTo(address, { ...address, visibleInAddressBook: false, defaultAddress: false })
    : vellsDataSource.cart.removeDeliveryAddress();

/**
 * Reads the bag again. If that fails, its address is cleared, so that the shopper has to check where the order goes.
 */
function readAnew(dispatch: Dispatch) {
  const checkPerson = createPersonGuard();
  return fetchCartChainActionCreator(dispatch).catch(() => {
    checkPerson();
    cartActionCreators.forceUpdate(dispatch, { deliveryAddress: undefined });
  });
}

/**
 * Restores address and delivery mode. A wallet's sheet changes them in the bag even if the shopper only looks at the
 * options.
 */
async function giveBack(dispatch: Dispatch, { deliveryAddress, deliveryMode, guid }: CartData) {
  const checkPerson = createPersonGuard();
  const now = await readAnew(dispatch);
  // The old bag may have become an order, and this is the next one.
  if (!now || now.guid !== guid) return;
  const isElsewhere = !isSameAddress(now.deliveryAddress ?? {}, deliveryAddress ?? {});
  if (!isElsewhere && now.deliveryMode?.code === deliveryMode?.code) return;
  if (isElsewhere) await sendTo(deliveryAddress).catch(ignore);
  checkPerson();
  if (deliveryMode) await vellsDataSource.cart.setDeliveryMode({ modeId: deliveryMode.code }).catch(ignore);
  await readAnew(dispatch);
}

/**
 * Cleans up after a payment that failed or was cancelled. `isChanged` means that the wallet may have changed the bag.
 */
async function tidyUp(dispatch: Dispatch, bag: CartData, reason: VellsErrorType, isChanged: boolean) {
  // After "BagChanged" the wallet's address stays, so that the next sheet shows the total that will be charged. After
  // "PaymentUnsettled" the bag may be an order by now, so it must not be changed.
  if (reason === 'BagChanged' || reason === 'PaymentUnsettled') await readAnew(dispatch);
  else if (isChanged) await giveBack(dispatch, bag);
  if (reason === 'BagChanged') await gatherPickups(dispatch);
}

/** True if the bag's delivery mode, which may have been chosen for other products, is not possible for these. */
const isTooFast = (order: WalletOrder, { deliveryMode }: CartData) =>
  Boolean(deliveryMode && !order.pickupOnly && !walletEdition().offers(order)(deliveryMode.code));

/** Stores ship only to verified addresses, and not everywhere. Resolves to true if the address is verified. */
async function check(dispatch: Dispatch, order: WalletOrder, address: NewAddress) {
  const { looksUp, refusesPostalCodes } = walletEdition();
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
  /** The sheet has already verified the postal code. */
  isPlaceKnown?: boolean;
  /** Also sends the address to the shop in the wallet's own format. */
  tell?: (kept: { defaultAddress: boolean; avsVerified: boolean }) => Promise<unknown>;
};

/** Sets the wallet's address for this order only, and reserves the bag. */
export async function setAddressAndReserve(
  dispatch: Dispatch,
  order: WalletOrder,
  { address, isPlaceKnown, tell }: Delivery,
) {
  const avsVerified = (await check(dispatch, order, address)) || Boolean(isPlaceKnown);
  const { allocatedOrderNumber, cartEntries: entries, pickupOnly } = order;
  if (!pickupOnly) {
    const kept = { defaultAddress: false, avsVerified };
    await tell?.(kept);
    await addAndSetShippingAddressActionCreator(dispatch, { ...address, visibleInAddressBook: false, ...kept });
  } else await fetchCartChainActionCreator(dispatch);
  // The bag may have changed while the sheet was open.
  if (!hasSameGoods(getState().cart.data, { entries })) throw refuse('BagChanged');
  const wanted = { allocatedOrderNumber, entries, avsVerified, isESW: false };
  return { avsVerified, reservationDetails: await walletEdition().reserve(dispatch, wanted) };
}

/** The sheet shows the outcome once it is certain, and the next screen waits until the sheet has closed. */
async function closeSheet<Purchase>(
  { complete }: Pick<PaymentResponse, 'complete'>,
  pay: () => Promise<Purchase>,
): Promise<Purchase> {
  // The payment is in progress from here on, however long the address takes: the shopper has authorised it, and may
  // have left the bag.
  const purchase = await whilePaying(pay).catch((error) => {
    complete('fail').catch(ignore);
    throw error;
  });
  complete('success').catch(ignore);
  await new Promise((resolve) => setTimeout(resolve, 1700));
  return purchase;
}

/** The shopper's authorisation. `total` is the last total in the sheet. */
type Agreed = { response: Pick<PaymentResponse, 'complete'>; total?: string };

type Wallet<Sheet, Agreement extends Agreed> = {
  request: RequestActions<object>;
  /** The error to show if a failure has no helpful message. */
  unavailable: VellsErrorType;
  readSheet: () => Promise<Sheet>;
  totalOf: (sheet: Sheet) => string | undefined;
  /** Rejects with "AbortError" if the shopper closes the sheet. */
  show: (order: WalletOrder, sheet: Sheet) => Promise<Agreement>;
  /**
   * Places the order after the authorisation. Call `requireTotal` right before the payment: it rejects if the total is
   * not the one in the sheet.
   */
  pay: (
    dispatch: Dispatch,
    order: WalletOrder,
    agreed: Agreement,
    requireTotal: () => Promise<void>,
  ) => Promise<WalletPurchase>;
};

/**
 * After a failed payment the shopper must learn whether the card was refused, and that another payment method may work.
 */
function explain(error: Partial<VellsException>, errorType: VellsErrorType) {
  if (!isVague(error.uiMessage)) return createAndLogVellsError(error);
  // With a 400 the back end refuses the payment itself.
  const uiMessageOverwrite = error.responseStatus === 400 ? tr.string(trKeys.Checkout.PAYMENT_ERROR) : undefined;
  return createAndLogVellsError({ devNote: 'Wallet', errorType, uiMessageOverwrite });
}

const turnedBack = () => new Error('AbortError');

/**
 * One attempt to pay with a wallet. Resolves to false if the shopper cancels: by closing the sheet, or by leaving the
 * screen before it opens, because another payment may have started by then. `isInView` returns whether the shopper is
 * still on that screen.
 */
export const walletFlow = <Sheet, Agreement extends Agreed>(wallet: Wallet<Sheet, Agreement>) =>
  singleFlight(async (dispatch: Dispatch, isInView: () => boolean = () => true): Promise<WalletPurchase | false> => {
    const { request, unavailable, readSheet, totalOf, show, pay } = wallet;
    const isSamePerson = rememberPerson();
    const checkPerson = createPersonGuard();
    const order = readWalletOrder();
    const bag = getState().cart.data;
    let isChanged = false;
    request.start(dispatch);
    try {
      if (!(await isAsShown(bag))) throw refuse('BagChanged');
      // The sheet must open with a delivery mode that is possible for the bag.
      isChanged = isTooFast(order, bag);
      if (isChanged) await setDeliveryModeChainActionCreator(dispatch, { modeId: standardDeliveryMode });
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
