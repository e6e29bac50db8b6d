import { act, fireEvent, render, screen, userEvent, waitFor } from '@testing-library/react-native';
import type { ComponentProps } from 'react';
import { Provider } from 'react-redux';
import { renderScreen } from '@/app/testing';
import { setCurrentMember } from '@/core/person';
import { merakDataSource, vellsDataSource } from '@/data';
import { enterEnvironment } from '@/env/testing';
import { device } from '@/platform/device';
import { backKey } from '@/platform/events';
import { navigation } from '@/platform/navigation';
import { createReduxStore, type Dispatch, merakFlows } from '@/store';
import { automation } from '@/ui/automation';
import { AddEditShippingAddressContainer } from './parts/AddEditShippingAddress';
import { ShippingDetailsContainer } from './parts/ShippingDetails';
import type { AddressFormProps } from './types';

const { ShippingAddressScreen: form, ShippingDetails: check } = automation.id;

const enterEdition = (edition: string) => enterEnvironment(`${edition}_local`);
const fill = (id: string, text: string) => fireEvent.changeText(screen.getByTestId(id), text);
const press = (id: string) => fireEvent.press(screen.getByTestId(id));

afterEach(() => jest.restoreAllMocks());

describe('India', () => {
  const codes = (state_code: string) => [{ postal_code: { id: '', state_code, country_code: 'IN' } }];
  const member = { firstName: 'Asha', lastName: 'Rao', addresses: [] };

  async function openForm(answer: (pinCode: string) => object) {
    enterEdition('merak');
    const verify = jest.spyOn(merakDataSource.misc, 'verifyPincode');
    verify.mockImplementation(async ({ pinCode }) => ({ ...answer(pinCode), checkedPinCode: pinCode }) as never);
    await renderScreen('AddEditShippingAddressScreen', {}, { state: { user: { data: member } } });
    return verify;
  }

  test('the pin code sets the state, and the shop gets the full name of the state', async () => {
    await openForm((pinCode) => ({ delivery_codes: pinCode === '500001' ? codes('TS') : [] }));
    const add = jest.spyOn(merakDataSource.user, 'addSavedAddress').mockResolvedValue({ id: 'Home' });
    jest.spyOn(vellsDataSource.user, 'fetchUser').mockResolvedValue(member as never);

    await fill(form.Zip, '999999');
    expect(await screen.findByText('Ineligible for delivery to this pin code.')).toBeOnTheScreen();
    await fill(form.Zip, '500 001');
    expect(await screen.findByText('Telangana')).toBeOnTheScreen();
    await fill(form.Address, '5/2 M.G. Rd.');
    await fill(form.City, 'Hyderabad');
    await fill(form.Phone, '+91 98765 43210');
    await fireEvent.changeText(screen.getByLabelText(/^address name/), ' Home ');
    await press(form.SaveButton);
    await waitFor(() => expect(add).toHaveBeenCalledTimes(1));
    const [sentAddress] = add.mock.calls[0] ?? [];
    expect(sentAddress).toMatchObject({
      postalCode: '500001',
      phone: '9876543210',
      region: { isocode: 'Telangana' },
      defaultAddress: true,
      addressName: 'Home',
      c_addressName: 'Home',
    });
    expect(sentAddress).toHaveProperty('country', { isocode: 'IN' });
    expect(sentAddress?.visibleInAddressBook).toBeUndefined();
  });

  test('an address that is too long is refused and not cut, because a parcel needs all of it', async () => {
    await openForm(() => ({}));
    await userEvent.setup().type(screen.getByTestId(form.Address), 'Flat 302, '.repeat(7));
    expect(await screen.findByText('Maximum length is 65 characters')).toBeOnTheScreen();
  });

  test('the check of a pin code can be repeated after it has failed', async () => {
    let isDown = true;
    const verify = await openForm(() => {
      if (isDown) throw new Error('down');
      return { delivery_codes: codes('KA') };
    });
    await fill(form.Zip, '560001');
    expect(await screen.findByText('Please check your Internet connection and try again.')).toBeOnTheScreen();
    isDown = false;
    await fireEvent.press(screen.getByText('Try Again'));
    expect(await screen.findByText('Karnataka')).toBeOnTheScreen();
    expect(verify).toHaveBeenCalledTimes(2);
  });

  test('if the address cannot be saved in the bag, the shopper sees an error', async () => {
    enterEdition('merak');
    const country = { isocode: 'IN' };
    const region = { isocode: 'Karnataka' };
    const place = { line1: '12 Juniper Road', town: 'Bengaluru', postalCode: '560001', country, region };
    const user = {
      ...member,
      addresses: [{ id: 'Home', addressName: 'Home', ...member, phone: '9876543210', ...place }],
    };
    jest.spyOn(vellsDataSource.user, 'fetchUser').mockResolvedValue(user as never);
    jest.spyOn(merakDataSource.cart, 'setBillingAddress').mockRejectedValue(new Error('down'));
    // This setting only hides the saved addresses in shops with pickup points.
    const features = [{ feature: 'app_disable_ship_to_address', enabled: true }];
    const store = createReduxStore({ baseStore: { data: { features } } });
    const ignore = () => {};
    await render(
      <Provider store={store}>
        <ShippingDetailsContainer
          saveShippingAddress={(address) => merakFlows.cart.setBillingAddress(store.dispatch as Dispatch, address)}
          onGoToOverview={ignore}
          onStartAddAddress={ignore}
          onStartEditAddress={ignore}
          onStartAddPickUpLocation={ignore}
        />
      </Provider>,
    );
    await fireEvent.press(await screen.findByRole('radio', { name: /12 Juniper Road/ }));
    await press(check.ContinueButton);
    expect(await screen.findByRole('alert')).toHaveTextContent(/^Unexpected error/);
  });
});

const AddressStep = ({ store, ...props }: AddressFormProps & { store: ComponentProps<typeof Provider>['store'] }) => (
  <Provider store={store}>
    <AddEditShippingAddressContainer {...props} />
  </Provider>
);

test('Europe: unsaved input is only discarded if the shopper agrees, and not by pressing back twice', async () => {
  enterEdition('vke');
  const [onLeave, ignored] = [jest.fn(), jest.fn()];
  const props = { isCheckoutMode: true, onLeave, onCheck: ignored, onPickupPoint: ignored, onSaved: ignored };
  const store = await renderScreen('UpgradeScreen');
  const passProps = { store, ...props };
  navigation.register('AddressStep', () => ({ component: AddressStep }));
  await act(async () => void navigation.showModal({ component: { name: 'AddressStep', passProps } }));
  await fill(form.Address, 'The blue house');
  await press(form.MinusButton);
  const question = 'You have unsaved changes.';
  expect(await screen.findByText(question)).toBeVisible();
  await act(async () => void backKey.press());
  await waitFor(() => expect(screen.queryByText(question)).toBeNull());
  expect(onLeave).not.toHaveBeenCalled();

  await new Promise((resolve) => setTimeout(resolve, 500));
  await press(form.MinusButton);
  await fireEvent.press(await screen.findByText("DON'T SAVE"));
  await waitFor(() => expect(onLeave).toHaveBeenCalled());
});

test('an address that is edited in the checkout can be replaced by a pick-up location', async () => {
  enterEdition('vke');
  const ignored = () => {};
  const props = { isCheckoutMode: true, onLeave: ignored, onCheck: ignored, onPickupPoint: ignored, onSaved: ignored };
  const features = [{ feature: 'app_clickncollect', enabled: true, versionSupported: '1.0.0' }];
  const store = await renderScreen('UpgradeScreen', {}, { state: { baseStore: { data: { features } } } as never });
  await render(<AddressStep store={store} edited={{ id: '1', line1: '12 Hill Road' }} {...props} />);
  expect(screen.getByTestId(form.Address)).toHaveDisplayValue('12 Hill Road');
  await fireEvent.press(screen.getByRole('button', { name: /pickup location/i }));
  expect(screen.getByText(/^find a pickup location/i)).toBeOnTheScreen();
});

test('a member who has moved to another country can correct an old address by the rules of the new country', async () => {
  enterEdition('vke');
  const [onCheck, ignored] = [jest.fn(), () => {}];
  const props = { isCheckoutMode: true, onLeave: ignored, onCheck, onPickupPoint: ignored, onSaved: ignored };
  const country = { isocode: 'AT' };
  const store = await renderScreen('UpgradeScreen', {}, { state: { baseStore: { data: { country } } } as never });
  const person = { firstName: 'Ella', lastName: 'Hughes', phone: '020 7946 0018' };
  const old = { ...person, id: '1', line1: '12 Hill Road', town: 'Leeds', postalCode: 'LS1 4AP' };
  await render(<AddressStep store={store} edited={{ ...old, country: { isocode: 'GB' } }} {...props} />);
  await fill(form.City, 'Wien');
  // Austrian postal codes consist of digits, so the form removes "A-".
  await fill(form.Zip, 'A-1010');
  await press(form.SaveChangesButton);
  await waitFor(() => expect(onCheck).toHaveBeenCalledTimes(1));
  expect(onCheck.mock.calls[0]?.[0]).toMatchObject({ country, postalCode: '1010', town: 'Wien' });
});

const canadianPlace = {
  town: 'Toronto',
  postalCode: 'M5V 1Z4',
  region: { isocode: 'CA-ON', isocodeShort: 'ON', name: 'Ontario' },
  country: { isocode: 'CA' },
};

test.each([
  ['vke', 'GB', { town: 'Paris', postalCode: '75001', country: { isocode: 'FR' } }, form.SaveChangesButton],
  // Austrian postal codes consist of digits.
  ['vke', 'AT', { town: 'Leeds', postalCode: 'LS1 4AP', country: { isocode: 'GB' } }, form.SaveChangesButton],
  ['vka', 'US', canadianPlace, form.UpdateChangesButton],
])(
  '%s, shop of %s: a corrected phone number does not move a foreign address',
  async (edition, shopCountry, place, saveButton) => {
    enterEdition(edition);
    const [onCheck, ignored] = [jest.fn(), () => {}];
    const callbacks = { isCheckoutMode: true, onLeave: ignored, onCheck, onPickupPoint: ignored, onSaved: ignored };
    const state = { baseStore: { data: { country: { isocode: shopCountry } } } } as never;
    const store = await renderScreen('UpgradeScreen', {}, { state });
    const edited = {
      id: '1',
      firstName: 'Ella',
      lastName: 'Hughes',
      phone: '02055500142',
      line1: '2 Hill Rd',
      ...place,
    };
    await render(<AddressStep store={store} edited={edited} {...callbacks} />);
    await fill(form.Phone, '02055500143');
    await press(saveButton);
    await waitFor(() => expect(onCheck).toHaveBeenCalledTimes(1));
    expect(onCheck.mock.calls[0]?.[0]).toMatchObject({ phone: '02055500143', ...place });
  },
);

test('a Canadian address can move to another state of Canada, even after choosing a wrong state', async () => {
  enterEdition('vka');
  jest.spyOn(device, 'os', 'get').mockReturnValue('android');
  const [onCheck, ignored] = [jest.fn(), () => {}];
  const callbacks = { isCheckoutMode: true, onLeave: ignored, onCheck, onPickupPoint: ignored, onSaved: ignored };
  const store = await renderScreen(
    'UpgradeScreen',
    {},
    { state: { baseStore: { data: { country: { isocode: 'US' } } } } as never },
  );
  const person = { firstName: 'Ella', lastName: 'Hughes', phone: '4165550142', line1: '2 Hill Rd' };
  await render(<AddressStep store={store} edited={{ id: '1', ...person, ...canadianPlace }} {...callbacks} />);
  for (const name of ['Texas', 'Quebec']) {
    await new Promise((resolve) => setTimeout(resolve, 500));
    await press(form.State);
    await fireEvent.press(await screen.findByRole('option', { name }));
  }
  await fill(form.City, 'Montréal');
  await fill(form.Zip, 'H2Y 1Z5');
  await press(form.UpdateChangesButton);
  await waitFor(() => expect(onCheck).toHaveBeenCalledTimes(1));
  expect(onCheck.mock.calls[0]?.[0]).toMatchObject({
    town: 'Montréal',
    region: { isocode: 'CA-QC' },
    country: { isocode: 'CA' },
  });
});

test('an address is only removed if the shopper agrees, and the form stays open if that fails', async () => {
  enterEdition('vka');
  const removeSavedAddress = jest.fn(() => new Error('down'));
  const store = await renderScreen('UpgradeScreen', {}, { replies: { user: { removeSavedAddress } } });
  const edited = { id: '1', firstName: 'Ella', lastName: 'Hughes', line1: '2 Hill Rd', ...canadianPlace };
  const [onLeave, ignored] = [jest.fn(), () => {}];
  const callbacks = { isCheckoutMode: true, onLeave, onCheck: ignored, onPickupPoint: ignored, onSaved: ignored };
  navigation.register('AddressStep', () => ({ component: AddressStep }));
  const passProps = { store, edited, ...callbacks };
  await act(async () => void navigation.showModal({ component: { name: 'AddressStep', passProps } }));
  for (const [answer, calls] of [
    ['cancel', 0],
    ['confirm', 1],
  ] as const) {
    await press(form.RemoveAddressButton);
    await fireEvent.press(await screen.findByRole('button', { name: answer }));
    await waitFor(() => expect(screen.queryByRole('button', { name: answer })).toBeNull());
    await act(() => new Promise((resolve) => setTimeout(resolve, 500)));
    expect(removeSavedAddress).toHaveBeenCalledTimes(calls);
  }
  expect(screen.getByText(/^Unexpected error/)).toBeVisible();
  expect(onLeave).not.toHaveBeenCalled();
});

describe('the address verification', () => {
  const country = { isocode: 'US' };
  const place = { line1: '1 Main St', town: 'Austin', postalCode: '78701', country };
  const entered = { firstName: 'Ann', ...place, defaultAddress: true };
  const sure = { avsVerified: true, commercial: false };

  async function open(edition: string, replies: object, state: object = {}) {
    enterEdition(edition);
    const closeForm = jest.fn(async () => {});
    await renderScreen('VerifyShippingAddressScreen', { entered, closeForm }, { replies, state });
    return closeForm;
  }

  test.each<[string, () => unknown]>([
    [
      'a shopper who has left the screen',
      () => navigation.setRoot({ stack: { children: [{ component: { name: 'UpgradeScreen' } }] } }),
    ],
    ['the next person', () => setCurrentMember('nina@example.com')],
  ])('does not save the address for %s', async (_who, change) => {
    setCurrentMember('sam@example.com');
    let answer = (_reply: typeof sure) => {};
    const verifyAddress = () =>
      new Promise<typeof sure>((resolve) => {
        answer = resolve;
      });
    const addSavedAddress = jest.fn(() => ({ id: '1' }));
    const closeForm = await open('vka', { misc: { verifyAddress }, user: { addSavedAddress } });
    await act(async () => change());
    await act(async () => answer(sure));
    expect(addSavedAddress).not.toHaveBeenCalled();
    expect(closeForm).not.toHaveBeenCalled();
  });

  test('shows an error if saving fails after the shopper has left the screen', async () => {
    let refuse = (_reason: Error) => {};
    const addSavedAddress = () =>
      new Promise((_resolve, reject) => {
        refuse = reject;
      });
    await open('vka', { misc: { verifyAddress: sure }, user: { addSavedAddress, fetchSavedAddresses: {} } });
    await act(async () => navigation.setRoot({ stack: { children: [{ component: { name: 'UpgradeScreen' } }] } }));
    await act(async () => refuse(new Error('refused')));
    expect(await screen.findByText(/^Unexpected error/)).toBeVisible();
  });

  test.each([
    ['the service fails', new Error('down'), 1],
    ['the address is confirmed', sure, 0],
  ])(
    'offers a retry if the shop refuses the address, and shows a warning only for unverified addresses: %s',
    async (_why, reply, doubts) => {
      let refusal: Error | undefined = new Error('refused');
      const addSavedAddress = jest.fn(() => refusal ?? { id: '1' });
      const fetchSavedAddresses = { addresses: [] };
      const closeForm = await open('vka', {
        misc: { verifyAddress: reply },
        user: { addSavedAddress, fetchSavedAddresses },
      });
      if (doubts) await press(check.UseEnteredAddressCTA);
      await fireEvent.press(await screen.findByText('CONTINUE'));
      refusal = undefined;
      await new Promise((resolve) => setTimeout(resolve, 500));
      expect(screen.queryAllByTestId(check.AddressError)).toHaveLength(doubts);
      await press(check.UseEnteredAddressCTA);
      await waitFor(() => expect(closeForm).toHaveBeenCalled());
      expect(addSavedAddress).toHaveBeenLastCalledWith(
        expect.objectContaining({ line1: '1 Main St', lastName: 'Ann', avsVerified: !doubts }),
      );
    },
  );

  const formerHome = { id: '2', defaultAddress: true };

  test.each([
    ['the address goes to the bag', { guid: 'g', deliveryAddress: formerHome }, 1, 0],
    ['without a bag, the address goes to the address book', {}, 0, 1],
  ])('is skipped if the stores in Europe do not send orders: %s', async (_what, cart, toBag, toBook) => {
    const addAndSetShippingAddress = jest.fn(() => ({ id: '1' }));
    const addSavedAddress = jest.fn(() => ({ id: '1' }));
    const fetchSavedAddresses = { addresses: [] };
    const closeForm = await open(
      'vke',
      {
        cart: { addAndSetShippingAddress, fetchCart: cart, fetchDeliveryModes: {} },
        user: { addSavedAddress, fetchSavedAddresses },
      },
      { addresses: { data: { addresses: [formerHome] } }, cart: { data: cart } },
    );
    await waitFor(() => expect(closeForm).toHaveBeenCalled());
    expect([addAndSetShippingAddress.mock.calls.length, addSavedAddress.mock.calls.length]).toEqual([toBag, toBook]);
  });
});
