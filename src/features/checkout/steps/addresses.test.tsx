import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import isEqual from 'lodash/isEqual';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { vellsDataSource } from '@/data';
import { home, member } from '@/data/testing';
import { bagEdition } from '@/features/bag';
import { actionCreators, chainActionCreators, createReduxStore, type Dispatch, useAppSelector } from '@/store';
import { withStore } from '@/store/testing';
import { automation } from '@/ui/automation';
import { showErrorPopup } from '@/ui/popups';
import type { StepWithData } from '../model/place';
import { openTestCheckout } from '../page/testing';
import type { CheckoutPage } from '../page/types';
import { AddressStep, CheckAddressStep, PickupContactStep, ShippingRow, ShippingStep } from './addresses';
import { DeliveryDetailsContainer } from './Delivery';
import { GiftOptionsDetailsContainer } from './GiftOptions';
import { PersonalInformationsDetailsContainer } from './PersonalInformation';
import { PickupDetailsContainer } from './Pickup';

jest.mock('@/ui/popups', () => ({
  ...jest.requireActual('@/ui/popups'),
  showErrorPopup: jest.fn(async () => {}),
}));

const { getState, log, next, reset } = withStore();
const newYork = { isocode: 'US-NY', isocodeShort: 'NY' };

const { cart, addresses } = chainActionCreators();

/** Opens a checkout. `show` renders one step, and `goTo` records the step that follows. */
async function openStepsForTest() {
  await reset();
  const store = createReduxStore(getState());
  const dispatch = store.dispatch as Dispatch;
  actionCreators.cart.init(dispatch);
  await vellsDataSource.auth.login(member);
  await cart.addCartItem(dispatch, { variantCode: '10037000602830', quantity: 1 });
  const { addresses: saved = [] } = await addresses.fetchSavedAddresses(dispatch);
  await cart.setShippingAddress(dispatch, { address: saved[0] });
  const testCheckout = await openTestCheckout(dispatch);
  const goTo = jest.fn<void, [StepWithData<'shipping'>]>();
  const page = () => ({ ...testCheckout, goTo, checkout: testCheckout.tools.getCheckout() }) as unknown as CheckoutPage;
  const show = (step: ReactNode) => render(<Provider store={store}>{step}</Provider>);
  return { testCheckout, goTo, page, saved, show };
}

test('a new address is selected in the list, so the order goes there unless the shopper chooses another one', async () => {
  const { goTo, page, show } = await openStepsForTest();
  const check = await show(<CheckAddressStep page={page()} place={{ step: 'checkAddress', entered: home }} />);
  await waitFor(() => expect(goTo).toHaveBeenCalled(), { timeout: 5000 });
  await check.unmount();
  await show(<ShippingStep page={page()} place={goTo.mock.calls[0]?.[0] ?? { step: 'shipping' }} />);
  expect(await screen.findByRole('radio', { checked: true, name: new RegExp(home.line1) })).toBeVisible();
});

test('the overview keeps the delivery address while the order empties the bag', async () => {
  const { testCheckout, page, saved, show } = await openStepsForTest();
  const ordered = page();
  actionCreators.cart.init(testCheckout.tools.dispatch);
  await show(<ShippingRow page={ordered} />);
  expect(screen.getByText(saved[0]?.line1 ?? '')).toBeVisible();
});

test('saving an address loads the delivery modes for it', async () => {
  const { testCheckout, saved } = await openStepsForTest();
  // Removes the delivery modes, as if the bag had no address.
  actionCreators.cart.setDeliveryModes(testCheckout.tools.dispatch, []);
  await testCheckout.saveAddress(saved[1] ?? { id: '' });
  await waitFor(() => expect(testCheckout.tools.getCheckout().deliveryModes).not.toEqual([]));
});

const DeliveryStep = ({ getPage }: { getPage: () => CheckoutPage }) => (
  <DeliveryDetailsContainer page={useAppSelector(getPage, isEqual)} place={{ step: 'delivery' }} />
);

test('the delivery step loads the delivery modes if this has failed before, and shows the one that the bag has', async () => {
  const { testCheckout, page, show } = await openStepsForTest();
  const { dispatch } = testCheckout.tools;
  actionCreators.cart.setDeliveryModes(dispatch, []);
  await act(async () => void actionCreators.cart.forceUpdate(dispatch, { deliveryMode: undefined }));
  await show(<DeliveryStep getPage={page} />);
  expect(await screen.findByRole('checkbox', { checked: true, name: /^Standard/ })).toBeVisible();
});

test('if the shopper goes back from the address check, the form still has the input', async () => {
  const { goTo, page, show } = await openStepsForTest();
  const entered = { ...home, line1: 'The blue house' };
  await show(<CheckAddressStep page={page()} place={{ step: 'checkAddress', entered }} />);
  await screen.findByTestId(automation.id.ShippingDetails.UseEnteredAddressCTA);
  await fireEvent.press(screen.getByTestId(automation.id.ShippingDetails.Minus));
  expect(goTo).toHaveBeenCalledWith(expect.objectContaining({ step: 'address', entered }));
});

test('a correction of the delivery address shows at once in the checkout, with the new total', async () => {
  const { testCheckout, goTo, page, saved, show } = await openStepsForTest();
  const [edited = { id: '' }] = saved;
  const before = testCheckout.tools.getCheckout().cart;
  const entered = { ...edited, line1: '1 Broadway', town: 'New York', postalCode: '10004', region: newYork };
  await show(<CheckAddressStep page={page()} place={{ step: 'checkAddress', edited, entered }} />);
  await waitFor(() => expect(goTo).toHaveBeenCalled(), { timeout: 5000 });
  await waitFor(() => expect(testCheckout.tools.getCheckout().cart.deliveryAddress?.line1).toBe('1 Broadway'));
  expect(testCheckout.tools.getCheckout().cart.totalPriceWithTax).not.toEqual(before.totalPriceWithTax);
});

test('a corrected address appears in the list, even if the list could not be read at once', async () => {
  const { goTo, page, saved, show } = await openStepsForTest();
  const [edited = { id: '' }] = saved;
  await next({ route: 'GET */addresses', status: 503, times: 1 });
  const check = await show(
    <CheckAddressStep
      page={page()}
      place={{ step: 'checkAddress', edited, entered: { ...edited, line1: 'Blue house' } }}
    />,
  );
  await fireEvent.press(await screen.findByTestId(automation.id.ShippingDetails.UseEnteredAddressCTA));
  await waitFor(() => expect(goTo).toHaveBeenCalled(), { timeout: 5000 });
  await check.unmount();
  await show(<ShippingStep page={page()} place={goTo.mock.calls[0]?.[0] ?? { step: 'shipping' }} />);
  expect(await screen.findByRole('radio', { checked: true, name: /Blue house/ })).toBeVisible();
});

test('if the shopper goes back while a corrected address is being saved, the bag still gets the correction', async () => {
  const { testCheckout, page, saved, show } = await openStepsForTest();
  const [edited = { id: '' }] = saved;
  const entered = { ...edited, line1: 'The blue house' };
  await next({ route: 'PATCH */addresses/*', delay: 300 });
  const check = await show(<CheckAddressStep page={page()} place={{ step: 'checkAddress', edited, entered }} />);
  const button = await screen.findByTestId(automation.id.ShippingDetails.UseEnteredAddressCTA);
  await fireEvent.press(button);
  await check.unmount();
  await waitFor(() => expect(testCheckout.tools.getCheckout().cart.deliveryAddress?.line1).toBe('The blue house'));
});

test('the selected address is still selected after the shopper has only looked at another one', async () => {
  const { goTo, page, saved, show } = await openStepsForTest();
  const other = new RegExp(saved[1]?.line1 ?? '');
  const list = await show(<ShippingStep page={page()} place={{ step: 'shipping' }} />);
  await fireEvent.press(await screen.findByRole('radio', { name: other }));
  await fireEvent.press(screen.getByRole('button', { name: other }));
  await list.unmount();
  const form = await show(<AddressStep page={page()} place={goTo.mock.lastCall?.[0] as never} />);
  await fireEvent.press(screen.getByTestId(automation.id.ShippingAddressScreen.MinusButton));
  await waitFor(() => expect(goTo).toHaveBeenCalledTimes(2));
  await form.unmount();
  await show(<ShippingStep page={page()} place={goTo.mock.lastCall?.[0] ?? { step: 'shipping' }} />);
  expect(await screen.findByRole('radio', { checked: true })).toHaveAccessibleName(other);
});

test.each([
  ['a pickup point', actionCreators.pickupContactInfo.addPickupContactInfo],
  ['a corrected address', actionCreators.addresses.updateSavedAddress],
])('while %s is being saved, the shopper can neither confirm nor correct an address', async (_what, saving) => {
  const { testCheckout, page, show } = await openStepsForTest();
  await show(<ShippingStep page={page()} place={{ step: 'shipping' }} />);
  const button = () => screen.getByTestId(automation.id.ShippingDetails.ContinueButton);
  const edit = () => screen.getAllByTestId(automation.id.ShippingAddressScreen.EditButton)[0];
  await waitFor(() => expect(button()).not.toBeBusy());
  await act(async () => void saving.start(testCheckout.tools.dispatch));
  expect(button()).toBeBusy();
  expect(edit()).toBeDisabled();
  await act(async () => void saving.done(testCheckout.tools.dispatch, {}));
  expect(button()).not.toBeBusy();
  expect(edit()).toBeEnabled();
});

test('the address that the shopper has tapped stays selected when the delivery address of the bag gets a new ID', async () => {
  const { testCheckout, page, saved, show } = await openStepsForTest();
  const other = new RegExp(saved[1]?.line1 ?? '');
  await show(<ShippingStep page={page()} place={{ step: 'shipping' }} />);
  await fireEvent.press(await screen.findByRole('radio', { name: other }));
  const deliveryAddress = { ...saved[0], id: 'copy' };
  await act(async () => void actionCreators.cart.forceUpdate(testCheckout.tools.dispatch, { deliveryAddress }));
  expect(screen.getByRole('radio', { checked: true })).toHaveAccessibleName(other);
});

test('an address that another phone has removed can no longer be chosen', async () => {
  const { page, saved, show } = await openStepsForTest();
  await show(<ShippingStep page={page()} place={{ step: 'shipping' }} />);
  const removed = await screen.findByRole('radio', { name: new RegExp(saved[1]?.line1 ?? '') });
  await vellsDataSource.user.removeSavedAddress({ id: saved[1]?.id ?? '' });
  await fireEvent.press(removed);
  const button = automation.id.ShippingDetails.ContinueButton;
  await waitFor(() => expect(screen.getByTestId(button)).toBeEnabled());
  await fireEvent.press(screen.getByTestId(button));
  await waitFor(() => expect(removed).not.toBeOnTheScreen());
  expect(screen.getByText('Please select your shipping address.')).toBeVisible();
});

test('an address that is not in the address book can be confirmed, and stays in the bag', async () => {
  const { testCheckout, goTo, page, show } = await openStepsForTest();
  await cart.addAndSetShippingAddress(testCheckout.tools.dispatch, { ...home, visibleInAddressBook: false });
  await show(<ShippingStep page={page()} place={{ step: 'shipping' }} />);
  expect(await screen.findByRole('radio', { checked: true, name: new RegExp(home.line1) })).toBeVisible();
  const button = automation.id.ShippingDetails.ContinueButton;
  await waitFor(() => expect(screen.getByTestId(button)).toBeEnabled());
  await fireEvent.press(screen.getByTestId(button));
  await waitFor(() => expect(goTo).toHaveBeenCalledWith({ step: 'overview' }));
  expect((await vellsDataSource.cart.fetchCart())?.deliveryAddress?.line1).toBe(home.line1);
});

test('if the member record could not be read, the shopper can enter the e-mail address for the pickup', async () => {
  const { page, show } = await openStepsForTest();
  expect(page().checkout.user.uid).toBeUndefined();
  await show(<PickupDetailsContainer page={page()} place={{ step: 'pickup' }} />);
  await fireEvent.changeText(screen.getByLabelText(/^email/i), member.username);
  expect(screen.getByDisplayValue(member.username)).toBeVisible();
});

test('gift wrap that is still being saved when the checkout closes does not end up in the next order', async () => {
  const { testCheckout, goTo, page, show } = await openStepsForTest();
  await show(<GiftOptionsDetailsContainer page={page()} place={{ step: 'gift' }} />);
  await fireEvent.press(screen.getByRole('checkbox', { name: /gift wrap/i }));
  await next({ route: 'PUT *update-giftwrap', delay: 300, times: 2 });
  await fireEvent.press(screen.getByRole('button', { name: /use this gift option/i }));
  await waitFor(async () => expect(await log('update-giftwrap')).toHaveLength(1));
  await act(async () => void (await bagEdition().cleanUp?.(testCheckout.tools.dispatch)));
  await waitFor(() => expect(goTo).toHaveBeenCalled());
  expect((await vellsDataSource.cart.fetchCart())?.hasGiftWrapEntry).toBe(false);
});

const ann = { firstName: 'Ann', lastName: 'Lee', email: 'ann@example.com' };
const person = { 'first name': 'Ann', 'last name': 'Lee', email: 'ann@example.com', phone: '4155550177' };
const location = {
  storeId: 'P7',
  storeName: 'Parcel Shop',
  distance: 1,
  addLine1: '1 Main St',
  city: 'Austin',
  postcode: '78701',
  country: 'US',
  latitude: 30,
  longitude: -97,
};

test.each<[string, string, (page: CheckoutPage) => ReactNode, Record<string, string>, RegExp, object]>([
  [
    'the pickup person for a store',
    'POST */pickup-info',
    (page) => <PickupDetailsContainer page={page} place={{ step: 'pickup' }} />,
    person,
    /confirm pickup details/i,
    { pickupInfo: { pickupPerson: { ...ann, phoneNumber: '4155550177' } } },
  ],
  [
    'the pickup person for a pickup point',
    'POST */add-cnc',
    (page) => <PickupContactStep page={page} place={{ step: 'pickupContact', location }} />,
    person,
    /continue/i,
    { deliveryAddress: { ...ann, phone: '4155550177', cnC: true, line1: '1 Main St' } },
  ],
  [
    'a gift message',
    'POST */update-giftwrap',
    (page) => <GiftOptionsDetailsContainer page={page} place={{ step: 'gift' }} />,
    { from: 'Sam', to: 'Ann', 'gift message': 'Enjoy' },
    /use this gift option/i,
    { entries: [{ extraInfo: { fromName: 'Sam', toName: 'Ann', message: 'Enjoy' } }] },
  ],
  [
    'the contact details for an e-gift card',
    'POST */giftCardDelivery',
    (page) => <PersonalInformationsDetailsContainer page={page} place={{ step: 'buyer' }} />,
    { email: 'ann@example.com', phone: '4155550177' },
    /save information/i,
    { deliveryAddress: { email: 'ann@example.com', phone: '4155550177' } },
  ],
])(
  'if %s cannot be saved, the step stays open with an error, and a retry saves the input',
  async (_what, route, createStep, input, buttonName, bag) => {
    const { goTo, page, show } = await openStepsForTest();
    jest.mocked(showErrorPopup).mockClear();
    await show(createStep(page()));
    for (const [label, text] of Object.entries(input))
      await fireEvent.changeText(screen.getByLabelText(new RegExp(`^${label}`, 'i')), text);
    const press = () => fireEvent.press(screen.getByRole('button', { name: buttonName }));
    await next({ route, status: 503 });
    await press();
    const countErrors = () => jest.mocked(showErrorPopup).mock.calls.length + screen.queryAllByRole('alert').length;
    await waitFor(() => expect(countErrors()).toBe(1));
    expect(goTo).not.toHaveBeenCalled();

    await new Promise((resolve) => setTimeout(resolve, 500));
    await press();
    await waitFor(() => expect(goTo).toHaveBeenCalledWith({ step: 'overview' }));
    expect(await vellsDataSource.cart.fetchCart()).toMatchObject(bag);
  },
);
