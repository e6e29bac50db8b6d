import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { createRef, type ReactElement } from 'react';
import {
  AddressForm,
  ChangePassword,
  CreditCardForm,
  type CreditCardFormHandle,
  CreditCardNumber,
  EmailForm,
  FormLabelPosition,
  fieldKinds,
  LoginForm,
  PromoForm,
  RegistrationForm,
} from '.';

const onSubmit = jest.fn();
const warn = jest.spyOn(console, 'warn').mockImplementation();
beforeEach(() => {
  onSubmit.mockClear();
  warn.mockClear();
});

const getInput = (label: string) => screen.getByLabelText(label);
const typeText = (label: string, text: string) => fireEvent.changeText(getInput(label), text);
const pressSubmit = (name = 'Submit') => fireEvent.press(screen.getByRole('button', { name }));
const getErrors = () => screen.queryAllByRole('alert').map(({ props }) => props.children);
const fillForm = async (texts: Record<string, string>) => {
  for (const [label, text] of Object.entries(texts)) await typeText(label, text);
};

const address = {
  'First Name': 'Jo',
  'Last Name': 'Miller',
  'Address Line 1': '12 Harbour Street',
  City: 'Boston',
  'Zip Code': '02134',
  State: 'MA',
  Phone: '(617) 555-0123',
  Email: ' jo@example.com ',
};

test('an address is submitted only if all required fields are valid', async () => {
  await render(<AddressForm onSubmit={onSubmit} />);
  await fillForm({ ...address, 'Zip Code': 'O2134' });
  await pressSubmit();
  expect([onSubmit.mock.calls, getErrors()]).toEqual([[], ['Please enter a valid zip code']]);
  await typeText('Zip Code', '02134');
  await pressSubmit();
  expect(onSubmit).toHaveBeenCalledWith({
    firstName: 'Jo',
    lastName: 'Miller',
    address1: '12 Harbour Street',
    isPoBox: false,
    city: 'Boston',
    postalCode: '02134',
    stateCode: 'MA',
    phone: '6175550123',
    email: 'jo@example.com',
  });
});

test('fields can be removed from the address form, and others added', async () => {
  await render(
    <AddressForm
      fieldsTypes={{ isPoBox: false, note: fieldKinds.text }}
      fieldsOptions={{ note: { label: 'Note' }, city: { placeholder: 'Town' } }}
    />,
  );
  expect(screen.queryByRole('checkbox')).toBeNull();
  await pressSubmit();
  expect([getInput('Note'), getInput('Town')]).toHaveLength(2);
  expect(getErrors()).toContain('Please enter the city');
});

test('custom checkbox styles do not affect other forms', async () => {
  const color = 'navy';
  const stylesheet = { controlLabel: { normal: { color } } };
  const { rerender } = await render(<AddressForm key="own" fieldsOptions={{ isPoBox: { stylesheet } }} />);
  expect(screen.getByText(/^Check if/)).toHaveStyle({ color, marginLeft: 10 });
  await rerender(<AddressForm key="plain" />);
  expect(screen.getByText(/^Check if/)).not.toHaveStyle({ color });
});

const member = {
  'First Name (required)': 'Jo',
  'Last Name (required)': 'Miller',
  'Email Address (required)': 'jo@example.com',
  'Password (required)': 'harbour12',
  'Confirm Password (required)': 'harbour12',
};

test.each<[string, Partial<typeof member>, string[]]>([
  ['valid values', {}, []],
  [
    'a short password',
    { 'Password (required)': 'harb', 'Confirm Password (required)': 'harb' },
    ['Password should have at least 6 characters'],
  ],
  ['no password', { 'Password (required)': '' }, ['Password is missing or invalid', 'Passwords must match']],
  ['different passwords', { 'Confirm Password (required)': 'harbour13' }, ['Passwords must match']],
  [
    'an incomplete e-mail address',
    { 'Email Address (required)': 'jo@example' },
    ['Please enter a valid email address'],
  ],
])('a registration with %s is checked before it is sent', async (_name, change, expected) => {
  await render(<RegistrationForm onSubmit={onSubmit} />);
  await fillForm({ ...member, ...change });
  await pressSubmit();
  expect(getErrors()).toEqual(expected);
  expect(onSubmit).toHaveBeenCalledTimes(expected.length ? 0 : 1);
});

test('the error for different passwords disappears when the first of the two fields is corrected', async () => {
  await render(<ChangePassword onSubmit={onSubmit} />);
  await fillForm({
    'Current Password (required)': 'old harbour',
    'New Password (required)': 'harbour12',
    'Confirm Password (required)': 'harbour13',
  });
  await pressSubmit();
  expect(getErrors()).toEqual(['Passwords must match']);
  await typeText('New Password (required)', 'harbour13');
  expect(getErrors()).toEqual([]);
  await pressSubmit();
  expect(onSubmit).toHaveBeenCalledTimes(1);
});

test('custom options replace the default ones, but the password stays hidden', async () => {
  await render(<LoginForm fieldsOptions={{ emailAddress: { label: 'User' }, password: { label: 'Secret' } }} />);
  expect(getInput('Secret').props.secureTextEntry).toBe(true);
  await typeText('User', 'jo');
  await pressSubmit();
  expect(getErrors()).toEqual(['jo is not an valid email']);
});

test.each<[string, ReactElement, string]>([
  ['an e-mail address', <EmailForm key="email" onSubmit={onSubmit} />, 'Required Field'],
  [
    'a promo code',
    <PromoForm key="promo" onSubmit={onSubmit} fieldsOptions={{ promoCode: { placeholder: 'Email' } }} />,
    'Please enter a valid promo code',
  ],
])('the single-line form for %s rejects an empty field', async (_name, form, error) => {
  await render(form);
  await pressSubmit();
  expect([onSubmit.mock.calls, getErrors()]).toEqual([[], [error]]);
  await typeText('Email', 'jo@example.com');
  await pressSubmit();
  expect(onSubmit).toHaveBeenCalledTimes(1);
});

test('the return key "go" submits the form', async () => {
  await render(<PromoForm onSubmit={onSubmit} />);
  await typeText('Enter Promo Code', 'SUMMER');
  await fireEvent(getInput('Enter Promo Code'), 'submitEditing');
  expect(onSubmit).toHaveBeenCalledWith({ promoCode: 'SUMMER' });
});

test('a deprecated form warns developers once', async () => {
  const { rerender } = await render(<EmailForm />);
  await rerender(<EmailForm submitText="Send" />);
  expect(warn.mock.calls).toEqual([
    ['SingleLineForm is deprecated and will be removed in the next version of Keel.'],
    ['EmailForm is deprecated and will be removed in the next version of Keel.'],
  ]);
});

test('a card number is grouped as on the card', async () => {
  await render(<CreditCardNumber aria-label="Number" cardImageWidth={28} value="4111111111111111" />);
  expect(getInput('Number').props.value).toBe('');
  await typeText('Number', '4111111111111111222');
  expect(getInput('Number').props.value).toBe('4111 1111 1111 1111');
  await typeText('Number', '378282246310005');
  expect(getInput('Number').props.value).toBe('3782 822463 10005');
  // This number has one digit more than the previous one. Pasting it must not cut off the last digit.
  await typeText('Number', '4111111111111111');
  expect(getInput('Number').props.value).toBe('4111 1111 1111 1111');
});

describe('a card', () => {
  beforeEach(() => jest.useFakeTimers({ now: new Date(2027, 6, 15) }));
  afterEach(() => jest.useRealTimers());
  const good = { 'Card Number': '378282246310005', Name: 'Jo Miller', 'Exp. Date': '0727', CSC: '1234' };

  test.each<[Partial<typeof good>, string[]]>([
    [{}, []],
    [{ 'Exp. Date': '0627' }, ['Invalid MM/YY']],
    [{ 'Exp. Date': '1329' }, ['Invalid MM/YY']],
    [{ 'Exp. Date': '07' }, ['Invalid MM/YY']],
    [{ 'Card Number': '378282246310006', CSC: '123' }, ['invalid card number entered', 'Invalid CSC']],
    [{ 'Card Number': '378', Name: '' }, ['invalid card number entered', 'Please Enter Your Name']],
  ])('with %j shows the errors %j', async (change, expected) => {
    const form = createRef<CreditCardFormHandle>();
    await render(<CreditCardForm ref={form} />);
    await fillForm({ ...good, ...change });
    await act(async () => expect(form.current?.validate()).toBe(expected.length === 0));
    expect(getErrors()).toEqual(expected);
  });

  test('has its number validated on blur', async () => {
    const form = createRef<CreditCardFormHandle>();
    await render(<CreditCardForm ref={form} hideName labelPosition={FormLabelPosition.Above} />);
    await fillForm({ 'Card Number': '4111111111111112', 'Exp. Date': '0729', CSC: '123' });
    expect(getErrors()).toEqual([]);
    await fireEvent(getInput('Card Number'), 'blur');
    expect(getErrors()).toEqual(['invalid card number entered']);
    await typeText('Card Number', '4111111111111111');
    await fireEvent(getInput('Card Number'), 'blur');
    expect(getErrors()).toEqual([]);
    await act(async () =>
      expect(form.current?.getValue()).toEqual({
        number: '4111 1111 1111 1111',
        expirationDate: '07/29',
        cvv: '123',
      }),
    );
  });
});
