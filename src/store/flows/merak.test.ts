import { encryptCardData } from '@/commerce/adyen';
import { getReservedItemsFromStorage } from '@/commerce/reservations';
import { merakDataSource } from '@/data';
import { member } from '@/data/testing';
import { http } from '@/platform/http';
import { navigation } from '@/platform/navigation';
import { stage } from '@/platform/stage';
import { actionCreators } from '../actions';
import { requestResult } from '../selectors';
import { withStore } from '../testing';
import { merakFlows } from './merak';

const { dispatch, getState, next, log, reset } = withStore('merak_local');
const { addresses, cart, favorites, orderHistory, paymentInfos, pinCode, user } = merakFlows;

const jeans = '10037000602830';
const home = {
  firstName: 'Sam',
  lastName: 'Rivera',
  email: member.username,
  phone: '9876543210',
  line1: '12 Juniper Road',
  line2: '  Flat   4 ',
  town: 'Bengaluru',
  postalCode: '560001',
  country: { isocode: 'IN' },
  region: { isocode: 'Karnataka' },
};

type Page = { url?: string; html?: string; setComponentId(id: string): void; onNavStateChange(to: object): void };

/** What the shopper does on the bank's pages, one after the other. */
let atTheBank: ('authorised' | 'pending' | 'refused' | 'cancelled' | 'close')[] = [];

async function visitBank({ url, html, setComponentId, onNavStateChange }: Page) {
  setComponentId('page');
  const step = atTheBank.shift();
  if (step === 'close') {
    await navigation.dismissModal('page').catch(() => {});
    return;
  }
  const [, action = url ?? ''] = /action="([^"]+)"/.exec(html ?? '') ?? [];
  const [, MD] = /name="MD" value="([^"]+)"/.exec(html ?? '') ?? [];
  const { data } = await http.request<string>({ method: MD ? 'post' : 'get', url: action, data: MD && { MD } });
  const [, back = ''] = new RegExp(`id="${step}" href="([^"]+)"`).exec(data) ?? [];
  onNavStateChange({ url: action });
  onNavStateChange({ url: back.replaceAll('&amp;', '&') });
}

let dismissed: ((modal: { componentId: string }) => void) | undefined;

beforeAll(() => {
  const on = navigation.on.bind(navigation);
  jest.spyOn(navigation, 'on').mockImplementation((event, listener) => {
    if (event === 'modalDismissed') dismissed = listener as typeof dismissed;
    return on(event, listener);
  });
  jest.spyOn(navigation, 'dismissModal').mockImplementation(async (componentId) => {
    dismissed?.({ componentId });
    return componentId;
  });
  jest.spyOn(navigation, 'showModal').mockImplementation(async (layout) => {
    const { stack } = layout as { stack: { children: { component: { passProps: Page } }[] } };
    await visitBank(stack.children[0]?.component.passProps as Page);
    return 'page';
  });
});

beforeEach(async () => {
  await reset();
  stage.reset();
  stage.emit('device', 'change', { os: 'android' });
  atTheBank = [];
  for (const slice of [actionCreators.cart, actionCreators.favorites]) slice.init(dispatch);
  await merakDataSource.auth.login(member);
  await user.fetchUser(dispatch);
});

async function fillBag(way: string) {
  await cart.fetchCart(dispatch);
  await cart.addCartItem(dispatch, { variantCode: jeans, quantity: 1 });
  await merakDataSource.cart.setEmailCart({ email: member.username });
  await cart.setBillingAddress(dispatch, home);
  const [mode] = await cart.setDeliveryModes(dispatch);
  await cart.setDeliveryMode(dispatch, { modeId: mode?.code ?? '' });
  const { entries = [], allocatedOrderNumber } = getState().cart.data;
  await cart.reserveItems(dispatch, { entries, allocatedOrderNumber });
  await paymentInfos.fetchPaymentInfos(dispatch);
  await cart.setSavedPaymentInfo(dispatch, { paymentInfoId: way });
  actionCreators.cart.selectPaymentMode(dispatch, way);
}

const cardOf = async (cardHolder: string) => ({
  ...(await encryptCardData({
    number: '4111111111111111',
    expiryMonth: '03',
    expiryYear: '2031',
    securityCode: '737',
  })),
  cardHolder,
});

const ordered = async () => {
  await orderHistory.fetchPurchaseHistory(dispatch, member.username, '', { currentPage: 0 });
  const { purchaseHistory = [], purchaseDetails = [] } = getState().orderHistory.data;
  const placed = purchaseHistory.filter(({ Status }) => Status !== 'error');
  expect(purchaseDetails.map(({ code }) => code).sort()).toEqual(placed.map(({ code }) => code).sort());
  return placed.map(({ code }) => code);
};

test.each([
  ['COD', undefined],
  ['UPI', undefined],
  ['NETBANKING', undefined],
  ['WALLET', undefined],
  ['CREDIT_DEBIT_CARD', 'Sam Rivera'],
  ['CREDIT_DEBIT_CARD', 'Trusted Sam'],
])('%s, %s: from an empty bag to one paid order, whatever happens on the way', async (way, holder) => {
  await fillBag(way);
  const card = holder ? await cardOf(holder) : undefined;
  const total = getState().cart.data.totalPriceWithTax?.value;
  atTheBank = ['authorised'];
  await next([
    { route: 'PATCH */update_reservation', expiredToken: true },
    { route: 'POST */orders', body: {}, status: 502 },
    { route: 'POST */placeOrder', status: 500 },
  ]);
  const [first, second] = await Promise.all([cart.placeOrder(dispatch, { card }), cart.placeOrder(dispatch, { card })]);
  expect(second).toBe(first);
  expect(first).toMatchObject({
    order: { allocatedOrderNumber: expect.any(String), totalPriceWithTax: { value: total } },
  });
  expect(getState().cart.data).toEqual({});
  expect(await getReservedItemsFromStorage()).toBeUndefined();
  expect(await ordered()).toHaveLength(1);
  // What is bought next lies in another bag.
  expect((await cart.fetchCart(dispatch)).entries).toEqual([]);
});
