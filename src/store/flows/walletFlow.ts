import { isRejectedPostalCode, isSameAddress } from '@/commerce/addressRules';
import { standardDeliveryMode } from '@/commerce/deliveryModes';
import { createAndLogVellsError, isGenericMessage, type VellsErrorType, type VellsException } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { createPersonChangedError, createPersonGuard, rememberPerson } from '@/core/person';
import { singleFlight } from '@/core/waiting';
import { vellsDataSource } from '@/data';
import { runPayment } from '@/data/paymentRecord';
import type { NewAddress } from '@/data/savedAddresses';
import { tr, trKeys } from '@/i18n';
import type { PaymentResponse } from '@/platform/payments';
import type { Dispatch } from '../scheme/record';
import type { RequestActions } from '../scheme/requests';
import { type CartData, cartActionCreators } from '../slices/cart';
import { getState } from '../state';
import { hasSameProducts, isBagAsShown, movePickupsToOneStore } from './bagComparison';
import { fetchCartChainActionCreator } from './cart';
import { addAndSetShippingAddressActionCreator, setAddressAgain, setDeliveryModeChainActionCreator } from './delivery';
import {
  isAddressVerified,
  needsVerifiedAddress,
  readWalletOrder,
  type WalletOrder,
  type WalletPurchase,
} from './wallet';
import { walletEdition } from './walletEditions';

const createWalletError = (errorType: VellsErrorType) => createAndLogVellsError({ devNote: 'Wallet', errorType });

const restoreAddress = (address?: CartData['deliveryAddress']) =>
  address
    ? setAddressAgain(address, { ...address, visibleInAddressBook: false, defaultAddress: false })
    : vellsDataSource.cart.removeDeliveryAddress();

/**
 * Reads the bag again. If that fails, clears the address in the app, so that the shopper has to check where the order
 * goes.
 */
function refreshBag(dispatch: Dispatch) {
  const checkPerson = createPersonGuard();
  return fetchCartChainActionCreator(dispatch).catch(() => {
    checkPerson();
    cartActionCreators.forceUpdate(dispatch, { deliveryAddress: undefined });
  });
}

/**
 * Restores the bag's address and delivery mode. A wallet's sheet changes them even if the shopper only looks at the
 * options.
 */
async function restoreBag(dispatch: Dispatch, { deliveryAddress, deliveryMode, guid }: CartData) {
  const checkPerson = createPersonGuard();
  const now = await refreshBag(dispatch);
  // The old bag may have become an order, and `now` may be the next bag.
  if (!now || now.guid !== guid) return;
  const hasOtherAddress = !isSameAddress(now.deliveryAddress ?? {}, deliveryAddress ?? {});
  if (!hasOtherAddress && now.deliveryMode?.code === deliveryMode?.code) return;
  if (hasOtherAddress) await restoreAddress(deliveryAddress).catch(ignore);
  checkPerson();
  if (deliveryMode) await vellsDataSource.cart.setDeliveryMode({ modeId: deliveryMode.code }).catch(ignore);
  await refreshBag(dispatch);
}

/**
 * Cleans up after a payment that failed or was cancelled. `isChanged` means that the wallet may have changed the bag.
 */
async function cleanUpBag(dispatch: Dispatch, bag: CartData, reason: VellsErrorType, isChanged: boolean) {
  // After "BagChanged" the wallet's address stays, so that the next sheet shows the total that will be charged. After
  // "PaymentUnsettled" the bag may be an order by now, so it must not be changed.
  if (reason === 'BagChanged' || reason === 'PaymentUnsettled') await refreshBag(dispatch);
  else if (isChanged) await restoreBag(dispatch, bag);
  if (reason === 'BagChanged') await movePickupsToOneStore(dispatch);
}

/**
 * True if the bag's delivery mode is not possible for the products in this order. It may have been chosen for other
 * products.
 */
const isDeliveryModeImpossible = (order: WalletOrder, { deliveryMode }: CartData) =>
  Boolean(deliveryMode && !order.pickupOnly && !walletEdition().createDeliveryModeCheck(order)(deliveryMode.code));

/**
 * Resolves to true if the address is verified. Rejects if a store must ship the order, but does not ship to this
 * address.
 */
async function checkAddress(dispatch: Dispatch, order: WalletOrder, address: NewAddress) {
  const { needsAddressCheck, rejectsPostalCodes } = walletEdition();
  if (!needsAddressCheck(order)) return false;
  const isKnown = await isAddressVerified(dispatch, address);
  if (!needsVerifiedAddress(order)) return isKnown;
  if (!isKnown) throw createWalletError('UnverifiedAddress');
  const { rejectedSfsPostcodes } = getState().baseStore.data;
  if (rejectsPostalCodes && isRejectedPostalCode(rejectedSfsPostcodes?.postcode, address.postalCode))
    throw createWalletError('RejectedPostalCode');
  return true;
}

type Delivery = {
  address: NewAddress;
  /** True if the postal code was already verified while the sheet was open. */
  isPostalCodeVerified?: boolean;
  /** Also sends the address to the shop in the wallet's own format. */
  sendWalletAddress?: (addressFlags: { defaultAddress: boolean; avsVerified: boolean }) => Promise<unknown>;
};

/** Sets the wallet's address for this order only, and reserves the bag. */
export async function setAddressAndReserve(
  dispatch: Dispatch,
  order: WalletOrder,
  { address, isPostalCodeVerified, sendWalletAddress }: Delivery,
) {
  const avsVerified = (await checkAddress(dispatch, order, address)) || Boolean(isPostalCodeVerified);
  const { allocatedOrderNumber, cartEntries: entries, pickupOnly } = order;
  if (!pickupOnly) {
    const addressFlags = { defaultAddress: false, avsVerified };
    await sendWalletAddress?.(addressFlags);
    await addAndSetShippingAddressActionCreator(dispatch, { ...address, visibleInAddressBook: false, ...addressFlags });
  } else await fetchCartChainActionCreator(dispatch);
  // The bag may have changed while the sheet was open.
  if (!hasSameProducts(getState().cart.data, { entries })) throw createWalletError('BagChanged');
  const bag = { allocatedOrderNumber, entries, avsVerified, isESW: false };
  return { avsVerified, reservationDetails: await walletEdition().reserve(dispatch, bag) };
}

/**
 * Pays, and then shows the outcome in the wallet's sheet. Resolves after the sheet has closed, so that the next screen
 * can open.
 */
const payAndCloseSheet = (
  { complete }: Pick<PaymentResponse, 'complete'>,
  pay: () => Promise<WalletPurchase>,
): Promise<WalletPurchase> =>
  // The shopper has already authorised the payment. `runPayment` marks it as running before the address is set, so that
  // a shopper who leaves the bag and comes back cannot start a second payment.
  runPayment(async () => {
    const purchase = await pay().catch((error) => {
      complete('fail').catch(ignore);
      throw error;
    });
    complete('success').catch(ignore);
    const [order] = await Promise.all([
      walletEdition().readOrder?.(purchase.code),
      new Promise((resolve) => setTimeout(resolve, 1700)),
    ]);
    return { ...purchase, ...order };
  });

/** The shopper's authorisation. `total` is the last total in the sheet. */
type Authorisation = { response: Pick<PaymentResponse, 'complete'>; total?: string };

type Wallet<Sheet, Agreement extends Authorisation> = {
  request: RequestActions<object>;
  /** The error to show if a failure has no helpful message. */
  fallbackErrorType: VellsErrorType;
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
 * Replaces a general error message: the shopper must learn whether the payment was refused, and that another payment
 * method may work.
 */
function toHelpfulError(error: Partial<VellsException>, errorType: VellsErrorType) {
  if (!isGenericMessage(error.uiMessage)) return createAndLogVellsError(error);
  // With a 400 the back end refuses the payment itself.
  const uiMessageOverwrite = error.responseStatus === 400 ? tr.string(trKeys.Checkout.PAYMENT_ERROR) : undefined;
  return createAndLogVellsError({ devNote: 'Wallet', errorType, uiMessageOverwrite });
}

const createAbortError = () => new Error('AbortError');

/**
 * One attempt to pay with a wallet. Resolves to false if the shopper closes the sheet, or leaves the screen before the
 * sheet opens. In the second case the sheet stays closed, because the shopper may have started another payment.
 * `isInView` returns whether the shopper is still on the screen.
 */
export const walletFlow = <Sheet, Agreement extends Authorisation>(wallet: Wallet<Sheet, Agreement>) =>
  singleFlight(async (dispatch: Dispatch, isInView: () => boolean = () => true): Promise<WalletPurchase | false> => {
    const { request, fallbackErrorType, readSheet, totalOf, show, pay } = wallet;
    const isSamePerson = rememberPerson();
    const checkPerson = createPersonGuard();
    const order = readWalletOrder();
    const bag = getState().cart.data;
    let isChanged = false;
    request.start(dispatch);
    try {
      if (!(await isBagAsShown(bag))) throw createWalletError('BagChanged');
      // The sheet must open with a delivery mode that is possible for the bag.
      isChanged = isDeliveryModeImpossible(order, bag);
      if (isChanged) await setDeliveryModeChainActionCreator(dispatch, { modeId: standardDeliveryMode });
      const sheet = await readSheet();
      checkPerson();
      if (!isInView()) throw createAbortError();
      isChanged = true;
      const agreed = await show(order, sheet);
      const requireTotal = async () => {
        const total = totalOf(await readSheet());
        checkPerson();
        if (Number(agreed.total ?? 0) !== Number(total ?? 0)) throw createWalletError('BagChanged');
      };
      const purchase = await payAndCloseSheet(agreed.response, async () => {
        checkPerson();
        return pay(dispatch, order, agreed, requireTotal);
      });
      checkPerson();
      cartActionCreators.init(dispatch);
      return purchase;
    } catch (error) {
      const { errorType, message } = error as VellsException;
      if (isSamePerson()) await cleanUpBag(dispatch, bag, errorType, isChanged).catch(ignore);
      if (!isSamePerson()) {
        request.init(dispatch);
        throw createPersonChangedError();
      }
      if (message === 'AbortError') {
        request.init(dispatch);
        return false;
      }
      request.fail(dispatch, toHelpfulError(error as Partial<VellsException>, fallbackErrorType));
      throw error;
    }
  });
