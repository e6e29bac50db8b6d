import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { renderScreen } from '@/app/testing';
import { BaseStore } from '@/core/baseStore';
import { VellsClient } from '@/core/client';
import { credentialStore } from '@/core/credentialStore';
import { createAndLogVellsError, VellsErrorType } from '@/core/errors';
import { fillRuntime } from '@/core/runtime';
import { showLoginPopoverModal } from '@/data/loginModal';
import { isMerak } from '@/env';
import { enterEnvironment } from '@/env/testing';
import type { CancelToken } from '@/platform/http';
import { navigation } from '@/platform/navigation';
import { stage } from '@/platform/stage';
import { actionCreators } from '@/store';
import { automation } from '@/ui/automation';

const { CreateAccountScreen, LoginScreen, PersonalInformationScreen, ResetPasswordScreen } = automation.id;

const fill = (id: string, text: string) => fireEvent.changeText(screen.getByTestId(id), text);
const press = (id: string) => fireEvent.press(screen.getByTestId(id));
const textIn = (id: string) => screen.getByTestId(id).props.value;

const secret = 'Cotton-2026';
const token = 'token-of-the-letter';
const ready = { isAppReady: true };
const state = {
  appGlobal: ready,
  baseStore: { data: { features: [{ feature: 'app_gated_checkout', enabled: true }] } },
};
const offline = new Error('Network Error');
const failing = async () => {
  throw offline;
};

afterEach(() => {
  const recorded = JSON.stringify(stage.calls());
  expect(recorded).not.toContain(secret);
  expect(recorded).not.toContain(token);
});

describe('signing in', () => {
  async function openLogin(login: object, props: object = {}) {
    const store = await renderScreen('LoginScreen', props, { replies: { auth: { login } }, state });
    // The keyboard's suggestions end in a blank.
    await fill(LoginScreen.EmailInput, 'Kim@example.com ');
    await fill(LoginScreen.PasswordInput, secret);
    return store;
  }

  test.each([
    ['a wrong password goes', new Error('Bad credentials'), ''],
    ['that of an account elsewhere stays', { CrmId: '42' }, secret],
  ])('a refusal keeps the address; %s', async (_what, reply, password) => {
    const onLoggedIn = jest.fn();
    await openLogin(reply, { onLoggedIn });
    await press(LoginScreen.LoginButton);
    expect(await screen.findByText(/password are incorrect/)).toBeOnTheScreen();
    expect([textIn(LoginScreen.EmailInput), textIn(LoginScreen.PasswordInput)]).toEqual(['Kim@example.com', password]);
    expect(onLoggedIn).not.toHaveBeenCalled();
  });

  test('India’s form begins anew after a refusal', async () => {
    enterEnvironment('merak_local');
    await openLogin(new Error('Bad credentials'));
    await press(LoginScreen.LoginButton);
    expect(await screen.findByText(/password are incorrect/)).toBeOnTheScreen();
    expect([textIn(LoginScreen.EmailInput), textIn(LoginScreen.PasswordInput)]).toEqual(['', '']);
    enterEnvironment('vka_local');
  });

  test.each(['vka_local', 'vke_local', 'merak_local'])(
    '%s: where nobody has answered, nothing typed is called wrong or lost',
    async (edition) => {
      enterEnvironment(edition);
      await openLogin(createAndLogVellsError({ errorType: 'NetworkError' }));
      await press(LoginScreen.LoginButton);
      expect(await screen.findByText(/check your Internet connection/)).toBeOnTheScreen();
      expect([textIn(LoginScreen.EmailInput), textIn(LoginScreen.PasswordInput)]).toEqual(['Kim@example.com', secret]);
      enterEnvironment('vka_local');
    },
  );

  test.each(['vka_local', 'vke_local', 'merak_local'])(
    '%s: after a good sign-in, a failure to load the member data asks no question',
    async (edition) => {
      enterEnvironment(edition);
      const onLoggedIn = jest.fn();
      await openLogin({ access_token: 'a' }, { onLoggedIn });
      fillRuntime({ fetchDataAfterGuestSignIn: failing });
      await press(LoginScreen.LoginButton);
      await waitFor(() => expect(onLoggedIn).toHaveBeenCalledWith({ tab: 'DISCOVER' }));
      expect(screen.queryByText(/password are incorrect/)).toBeNull();
      enterEnvironment('vka_local');
    },
  );

  test('a closed login leads nobody on, whatever the answer says', async () => {
    const onLoggedIn = jest.fn();
    let answer = (_reply: object) => {};
    const login = jest.fn(() => new Promise<object>((resolve) => (answer = resolve)));
    await openLogin(login, { onLoggedIn });
    await press(LoginScreen.LoginButton);
    const [, cancelToken] = login.mock.calls[0] as unknown as [object, CancelToken];
    expect(cancelToken.reason).toBeUndefined();
    await act(() => navigation.setRoot({ stack: { children: [{ component: { name: 'ForgotPWEmailScreen' } }] } }));
    expect(cancelToken.reason).toBeDefined();
    await act(async () => answer({ access_token: 'a' }));
    expect(onLoggedIn).not.toHaveBeenCalled();
  });
});

describe('joining', () => {
  async function fillAndJoin() {
    await fill(CreateAccountScreen.FirstNameInput, 'Kim');
    await fill(CreateAccountScreen.LastNameInput, 'Lee');
    if (screen.queryByTestId(CreateAccountScreen.PhoneInput)) await fill(CreateAccountScreen.PhoneInput, '9876543210');
    await fill(CreateAccountScreen.UserNameInput, 'kim@example.com');
    await fill(CreateAccountScreen.PasswordInput, secret);
    await press(CreateAccountScreen.CreateAccountButton);
  }

  async function join(register: object, props: object) {
    const mailing = { getUserEmailSettingsOptInStatus: offline, setUserEmailSettingsOptInStatus: offline };
    const user = { saveUser: offline, ...(!isMerak && mailing) };
    await renderScreen('CreateAccountScreen', props, { replies: { auth: { register }, user }, state });
    await fillAndJoin();
  }
  const editions = ['vke_local', 'merak_local', 'vka_local'];
  test.each(editions)('%s: who gives up joining has given up the sign-in that it began with', async (edition) => {
    enterEnvironment(edition);
    await renderScreen('ForgotPWEmailScreen', {}, { state });
    let opened: Promise<unknown> = Promise.resolve();
    await act(async () => {
      opened = showLoginPopoverModal(true, undefined, true).then(
        () => 'done',
        ({ errorType }) => errorType,
      );
    });
    await press(LoginScreen.JoinNowButton);
    await screen.findByTestId(CreateAccountScreen.CreateAccountButton);
    await act(() => navigation.dismissAllModals());
    expect(await opened).toBe('UserCancelledLogin');
  });

  test('who turns out to live in Canada gets the news of Canada', async () => {
    const changeList = jest.fn().mockRejectedValue(offline);
    const mailing = { getUserEmailSettingsOptInStatus: offline, setUserEmailSettingsOptInStatus: changeList };
    const auth = { register: async () => ({ customerId: '1' }) };
    const replies = { auth, user: { saveUser: offline, ...mailing } };
    await renderScreen('CreateAccountScreen', {}, { replies, state: { appGlobal: ready } });
    const { CountryInput, LanguageInput } = CreateAccountScreen;
    const { DoneButton, ForwardButton } = automation.id.PickerHeader;
    await press(CountryInput);
    await fireEvent.press(await screen.findByTestId(ForwardButton));
    await press(DoneButton);
    await screen.findByTestId(CreateAccountScreen.FirstNameInput);
    await press(LanguageInput);
    await fireEvent.press(await screen.findByTestId(DoneButton));
    await screen.findByTestId(CreateAccountScreen.FirstNameInput);
    await fillAndJoin();
    await waitFor(() => expect(changeList).toHaveBeenCalledTimes(1));
    expect(changeList).toHaveBeenCalledWith(expect.objectContaining({ country: 'CA' }));
  });

  const leave = () => act(() => navigation.setRoot({ stack: { children: [{ component: { name: 'LoginScreen' } }] } }));

  test.each(editions)('%s: a registration that is closed ends, and signs nobody in', async (edition) => {
    enterEnvironment(edition);
    const register = jest.fn((_account: object, _token: CancelToken) => new Promise(() => {}));
    // Its new members are asked for less.
    BaseStore.setBaseStore({ loyaltySystem: 'GOLDLOOP_GLOBAL' });
    await join(register, {});
    await waitFor(() => expect(register).toHaveBeenCalledTimes(1));
    await leave();
    BaseStore.setBaseStore(undefined);
    expect(register.mock.calls[0]?.[1].reason).toBeDefined();
  });

  test.each(editions)('%s: a registration over another page goes once there is an account', async (edition) => {
    enterEnvironment(edition);
    BaseStore.setBaseStore({ loyaltySystem: 'GOLDLOOP_GLOBAL' });
    const close = jest.spyOn(navigation, 'dismissModal');
    const onAccountCreated = jest.fn(() => expect(close).toHaveBeenCalledTimes(1));
    await join({ customerId: '7' }, { onAccountCreated, dismissOnCreated: true });
    await waitFor(() => expect(onAccountCreated).toHaveReturnedTimes(1));
    BaseStore.setBaseStore(undefined);
    close.mockRestore();
  });

  test('an account is one, though everything behind it fails', async () => {
    const [onAccountCreated, onCancel] = [jest.fn(), jest.fn()];
    await join({ customerId: '7', auth: {} }, { onAccountCreated, onCancel });
    await waitFor(() => expect(onAccountCreated).toHaveBeenCalledTimes(1));
    await leave();
    expect(onCancel).not.toHaveBeenCalled();
  });

  test('nobody waits on for a member who has left before the record was read', async () => {
    const [onAccountCreated, onCancel] = [jest.fn(), jest.fn()];
    const readMember = jest.fn(() => new Promise<void>(() => {}));
    const register = () => {
      fillRuntime({ fetchDataAfterGuestSignIn: readMember });
      return { customerId: '7', auth: {} };
    };
    await join(register, { onAccountCreated, onCancel });
    await waitFor(() => expect(readMember).toHaveBeenCalledTimes(1));
    await leave();
    expect(onCancel).toHaveBeenCalledTimes(1);
    expect(onAccountCreated).not.toHaveBeenCalled();
  });

  test.each(editions)(
    '%s: where nobody has answered, all that was typed is there for the next try',
    async (edition) => {
      enterEnvironment(edition);
      BaseStore.setBaseStore({ loyaltySystem: 'GOLDLOOP_GLOBAL' });
      await join(createAndLogVellsError({ errorType: 'NetworkError' }), {});
      expect(await screen.findByText(/check your Internet connection/)).toBeOnTheScreen();
      BaseStore.setBaseStore(undefined);
      const { UserNameInput, PasswordInput } = CreateAccountScreen;
      expect([textIn(UserNameInput), textIn(PasswordInput)]).toEqual(['kim@example.com', secret]);
    },
  );

  test('a refusal keeps all but the password, and leaving then is giving up', async () => {
    const [onAccountCreated, onCancel] = [jest.fn(), jest.fn()];
    await join(offline, { onAccountCreated, onCancel });
    expect(await screen.findByText(/Unexpected error/)).toBeOnTheScreen();
    const { FirstNameInput, PasswordInput } = CreateAccountScreen;
    expect([textIn(FirstNameInput), textIn(PasswordInput)]).toEqual(['Kim', '']);
    await leave();
    expect(onCancel).toHaveBeenCalledTimes(1);
    expect(onAccountCreated).not.toHaveBeenCalled();
  });
});

test.each([
  ['asked for', 'ForgotPWEmailScreen'],
  ['for a locked account', 'HybrisResetScreen'],
])('who has signed in before the letter %s was sent stays signed in', async (_which, letterScreen) => {
  const client = VellsClient.getInstance();
  const logout = jest.fn();
  let sent = (_reply: object) => {};
  const replies = {
    resetPassword: { resetUserPassword: () => new Promise<object>((resolve) => (sent = resolve)) },
    auth: { logout },
  };
  await renderScreen(letterScreen, { email: 'kim@example.com' }, { replies, state });
  await press(ResetPasswordScreen.SendButton);
  await act(() => navigation.setRoot({ stack: { children: [{ component: { name: 'LoginScreen' } }] } }));
  await credentialStore.setRefreshToken('r');
  await client.setHybrisAuthInfo({ accessToken: 'a', guestMode: false });
  await act(async () => sent({}));
  await fireEvent.press(await screen.findByText('Reset password email sent'));
  client.removeHybrisAuthInfo();
  await credentialStore.removeOnLogout();
  expect(logout).not.toHaveBeenCalled();
});

test('without a connection nobody calls a good address wrong', async () => {
  const replies = { resetPassword: { resetUserPassword: createAndLogVellsError({ errorType: 'NetworkError' }) } };
  await renderScreen('ForgotPWEmailScreen', { email: 'kim@example.com' }, { replies, state });
  await press(ResetPasswordScreen.SendButton);
  expect(await screen.findByText(/check your Internet connection/)).toBeOnTheScreen();
  const covered = { includeHiddenElements: true };
  expect(screen.getByTestId(ResetPasswordScreen.SendButton, covered)).toBeEnabled();
});

test('no letter is said to be on its way that could not be sent', async () => {
  const resetUserPassword = jest
    .fn()
    .mockRejectedValueOnce(createAndLogVellsError({ errorType: 'NetworkError' }))
    .mockResolvedValueOnce({});
  const props = { email: 'kim@example.com', info: 'We sent an email' };
  await renderScreen('HybrisResetScreen', props, { replies: { resetPassword: { resetUserPassword } }, state });
  await fireEvent.press(await screen.findByTestId(automation.id.NetworkErrorPopup.NetworkErrorButton));
  const again = await screen.findByTestId(ResetPasswordScreen.SendButton);
  expect(screen.queryByText(props.info)).toBeNull();
  await fireEvent.press(again);
  expect(await screen.findByText(props.info)).toBeOnTheScreen();
  // Its message would keep the next one waiting.
  await fireEvent.press(screen.getByRole('alert'));
});

test('the shop’s word on a card counts, though its list still tells the old story', async () => {
  const payments = [
    { id: '1', cardNumber: '************1111', defaultPayment: true },
    { id: '2', cardNumber: '************4444' },
  ];
  const user = { fetchPaymentInfos: async () => ({ payments }), updatePaymentInfo: async () => ({}) };
  await renderScreen('PaymentMethodsScreen', {}, { replies: { user } as never });
  await fireEvent.press(await screen.findByRole('button', { name: 'Save as Default 4444' }));
  // Closed, so that the next test can read its own message.
  await fireEvent.press(await screen.findByText('Default Payment Set'));
});

test('a new password counts, though nobody knows here whose it is', async () => {
  const replies = { resetPassword: { changeUserPassword: {} }, auth: { login: offline, guestLogin: {} } };
  await renderScreen('LoginScreen', {}, { replies, state });
  const passProps = { token, navTransitionType: 'showModal' };
  await act(() => navigation.showModal({ component: { name: 'ForgotPWChangePasswordScreen', passProps } }));
  await fill(ResetPasswordScreen.NewPasswordInput, secret);
  await fill(ResetPasswordScreen.ConfirmPasswordInput, secret);
  await press(ResetPasswordScreen.ResetPasswordButton);
  expect(await screen.findByText(/successfully updated. Log in with your new password./)).toBeOnTheScreen();
  await waitFor(() => expect(screen.queryByTestId(ResetPasswordScreen.NewPasswordInput)).toBeNull());
  expect(screen.getByTestId(LoginScreen.EmailInput)).toBeOnTheScreen();
});

test('a letter that is used up says so', async () => {
  const used = createAndLogVellsError({ errorType: VellsErrorType.InvalidResetLink });
  const replies = { resetPassword: { changeUserPassword: used } };
  await renderScreen('ForgotPWChangePasswordScreen', { token, navTransitionType: 'push' }, { replies, state });
  await fill(ResetPasswordScreen.NewPasswordInput, secret);
  await fill(ResetPasswordScreen.ConfirmPasswordInput, secret);
  await press(ResetPasswordScreen.ResetPasswordButton);
  expect(await screen.findByText(/no longer valid/)).toBeOnTheScreen();
});

async function changePasswordTo(password: string) {
  for (const label of ['enter current password', 'enter new password', 're-enter new password'])
    await fireEvent.changeText(screen.getByLabelText(label), password);
  await fireEvent.press(screen.getByRole('button', { name: 'save' }));
}

test('a lost answer to a password change does not advise to try again with the old password', async () => {
  const changePassword = createAndLogVellsError({ errorType: VellsErrorType.OutcomeUnknown });
  await renderScreen('ChangePasswordScreen', {}, { replies: { user: { changePassword } } });
  await changePasswordTo(secret);
  expect(await screen.findByText(/can't tell yet whether your password was changed/)).toBeOnTheScreen();
  expect(screen.queryByText(/try again/i)).toBeNull();
});

test('who will not sign in again when a new password asks for it is signed out', async () => {
  const logout = jest.fn();
  const cancelled = createAndLogVellsError({ errorType: VellsErrorType.UserCancelledLogin });
  await renderScreen(
    'ChangePasswordScreen',
    {},
    { replies: { user: { changePassword: cancelled }, auth: { logout } } },
  );
  await changePasswordTo(secret);
  await waitFor(() => expect(logout).toHaveBeenCalledWith(true));
});

test('who has mistyped his new address sees with what to sign in', async () => {
  const sam = { uid: 'sam@example.com', firstName: 'Sam' };
  const replies = { user: { saveUser: {} }, auth: { logout: {} } } as never;
  await renderScreen('PersonalInfoScreen', {}, { replies, state: { ...state, user: { data: sam } } });
  await fill(PersonalInformationScreen.EmailInput, 'sma@example.com');
  await press(PersonalInformationScreen.SaveButton);
  await waitFor(() => expect(textIn(LoginScreen.EmailInput)).toBe('sma@example.com'));
});

test('who changes his name sends the whole form: a service may forget what it is not told', async () => {
  const saveUser = jest.fn();
  const user = { data: { uid: 'sam@example.com', firstName: 'Sam', lastName: 'Rivera' } };
  await renderScreen('PersonalInfoScreen', {}, { replies: { user: { saveUser } }, state: { ...state, user } });
  await fill(PersonalInformationScreen.FirstNameInput, 'Samuel');
  await press(PersonalInformationScreen.SaveButton);
  await waitFor(() =>
    expect(saveUser).toHaveBeenCalledWith({ firstName: 'Samuel', lastName: 'Rivera', preferences: {} }),
  );
});

test('Europe: a phone number is taken as people write it, and a save does not subscribe to e-mails', async () => {
  enterEnvironment('vke_local');
  const saveUser = jest.fn();
  const user = {
    data: {
      uid: 'ella@example.com',
      firstName: 'Ella',
      lastName: 'Hughes',
      phoneNumber: '0221/123-456',
      userEmailSettingsOptIn: false,
    },
  };
  await renderScreen('PersonalInfoScreen', {}, { replies: { user: { saveUser } }, state: { user } });
  expect(textIn(PersonalInformationScreen.PhoneNumberInput)).toBe('0221 123 456');
  await fill(PersonalInformationScreen.PhoneNumberInput, '+49 (0)30/123-456');
  await press(PersonalInformationScreen.SaveButton);
  await waitFor(() =>
    expect(saveUser).toHaveBeenCalledWith(expect.objectContaining({ phoneNumber: '+49 30 123 456', optIn: false })),
  );
  enterEnvironment('vka_local');
});

test('the e-mail settings read nothing on opening, and show a failed earlier reading instead of a guess', async () => {
  const getUserEmailSettingsOptInStatus = jest.fn().mockResolvedValue(true);
  const replies = { user: { getUserEmailSettingsOptInStatus } } as never;
  const user = { data: { uid: 'sam@example.com' } };
  const { dispatch } = await renderScreen('EmailSettingsScreen', {}, { replies, state: { user } });
  expect(getUserEmailSettingsOptInStatus).not.toHaveBeenCalled();
  const lost = createAndLogVellsError({ errorType: 'NetworkError' });
  await act(() => actionCreators.user.getUserEmailSettingsOptInStatus.fail(dispatch, lost));
  await fireEvent.press(await screen.findByRole('button', { name: /try again/i }));
  expect(await screen.findByRole('button', { name: /^unsubscribe$/i })).toBeOnTheScreen();
});
