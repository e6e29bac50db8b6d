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
const getFieldValue = (id: string) => screen.getByTestId(id).props.value;

const validPassword = 'Cotton-2026';
const resetToken = 'token-of-the-letter';
const readyAppState = { isAppReady: true };
const state = {
  appGlobal: readyAppState,
  baseStore: { data: { features: [{ feature: 'app_gated_checkout', enabled: true }] } },
};
const networkError = new Error('Network Error');
const rejectWithNetworkError = async () => {
  throw networkError;
};

afterEach(() => {
  const recorded = JSON.stringify(stage.calls());
  expect(recorded).not.toContain(validPassword);
  expect(recorded).not.toContain(resetToken);
});

describe('signing in', () => {
  async function openLogin(login: object, props: object = {}) {
    const store = await renderScreen('LoginScreen', props, { replies: { auth: { login } }, state });
    // Keyboards add a space after a suggested address, and the login must remove it.
    await fill(LoginScreen.EmailInput, 'Kim@example.com ');
    await fill(LoginScreen.PasswordInput, validPassword);
    return store;
  }

  test.each([
    ['clears a wrong password', new Error('Bad credentials'), ''],
    ['also the password if the account exists only in the customer database', { CrmId: '42' }, validPassword],
  ])('a refused login keeps the e-mail address and %s', async (_what, reply, password) => {
    const onLoggedIn = jest.fn();
    await openLogin(reply, { onLoggedIn });
    await press(LoginScreen.LoginButton);
    expect(await screen.findByText(/password are incorrect/)).toBeOnTheScreen();
    expect([getFieldValue(LoginScreen.EmailInput), getFieldValue(LoginScreen.PasswordInput)]).toEqual([
      'Kim@example.com',
      password,
    ]);
    expect(onLoggedIn).not.toHaveBeenCalled();
  });

  test('India: a refused login clears the whole form', async () => {
    enterEnvironment('merak_local');
    await openLogin(new Error('Bad credentials'));
    await press(LoginScreen.LoginButton);
    expect(await screen.findByText(/password are incorrect/)).toBeOnTheScreen();
    expect([getFieldValue(LoginScreen.EmailInput), getFieldValue(LoginScreen.PasswordInput)]).toEqual(['', '']);
    enterEnvironment('vka_local');
  });

  test.each(['vka_local', 'vke_local', 'merak_local'])(
    '%s: if the server does not answer, the login form keeps the input and does not call the password wrong',
    async (edition) => {
      enterEnvironment(edition);
      await openLogin(createAndLogVellsError({ errorType: 'NetworkError' }));
      await press(LoginScreen.LoginButton);
      expect(await screen.findByText(/check your Internet connection/)).toBeOnTheScreen();
      expect([getFieldValue(LoginScreen.EmailInput), getFieldValue(LoginScreen.PasswordInput)]).toEqual([
        'Kim@example.com',
        validPassword,
      ]);
      enterEnvironment('vka_local');
    },
  );

  test.each(['vka_local', 'vke_local', 'merak_local'])(
    '%s: a login succeeds even if loading the member data fails afterwards',
    async (edition) => {
      enterEnvironment(edition);
      const onLoggedIn = jest.fn();
      await openLogin({ access_token: 'a' }, { onLoggedIn });
      fillRuntime({ fetchDataAfterGuestSignIn: rejectWithNetworkError });
      await press(LoginScreen.LoginButton);
      await waitFor(() => expect(onLoggedIn).toHaveBeenCalledWith({ tab: 'DISCOVER' }));
      expect(screen.queryByText(/password are incorrect/)).toBeNull();
      enterEnvironment('vka_local');
    },
  );

  test('closing the login screen cancels the login request, and a late answer to it is ignored', async () => {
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

describe('registration', () => {
  async function fillAndJoin() {
    await fill(CreateAccountScreen.FirstNameInput, 'Kim');
    await fill(CreateAccountScreen.LastNameInput, 'Lee');
    if (screen.queryByTestId(CreateAccountScreen.PhoneInput)) await fill(CreateAccountScreen.PhoneInput, '9876543210');
    await fill(CreateAccountScreen.UserNameInput, 'kim@example.com');
    await fill(CreateAccountScreen.PasswordInput, validPassword);
    await press(CreateAccountScreen.CreateAccountButton);
  }

  async function join(register: object, props: object) {
    const mailing = { getUserEmailSettingsOptInStatus: networkError, setUserEmailSettingsOptInStatus: networkError };
    const user = { saveUser: networkError, ...(!isMerak && mailing) };
    await renderScreen('CreateAccountScreen', props, { replies: { auth: { register }, user }, state });
    await fillAndJoin();
  }
  const editions = ['vke_local', 'merak_local', 'vka_local'];
  test.each(editions)('%s: closing the registration form also cancels the login that opened it', async (edition) => {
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

  test('the mailing list receives the country that the new member has chosen', async () => {
    const changeList = jest.fn().mockRejectedValue(networkError);
    const mailing = { getUserEmailSettingsOptInStatus: networkError, setUserEmailSettingsOptInStatus: changeList };
    const auth = { register: async () => ({ customerId: '1' }) };
    const replies = { auth, user: { saveUser: networkError, ...mailing } };
    await renderScreen('CreateAccountScreen', {}, { replies, state: { appGlobal: readyAppState } });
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
    expect(changeList).toHaveBeenCalledWith(expect.objectContaining({ country: 'CA', optinvalue: false }));
  });

  test.each([
    ['vka_local', 'ticked', true, 0],
    ['vka_local', 'no longer ticked', false, 1],
    ['vke_local', 'not ticked', false, 0],
    ['vke_local', 'ticked', true, 1],
  ])(
    '%s: if the box for marketing e-mails is %s, the consent of the new member is %s',
    async (edition, _box, consent, taps) => {
      enterEnvironment(edition);
      BaseStore.setBaseStore({ loyaltySystem: 'GOLDLOOP_GLOBAL' });
      const register = jest.fn(async (_account: object) => ({ customerId: '7' }));
      const setUserEmailSettingsOptInStatus = jest.fn();
      const user = { getUserEmailSettingsOptInStatus: networkError, setUserEmailSettingsOptInStatus };
      await renderScreen('CreateAccountScreen', {}, { replies: { auth: { register }, user }, state });
      for (let tap = 0; tap < taps; tap += 1) await press(CreateAccountScreen.OffersCheckBox);
      expect(screen.getByRole('checkbox', { checked: consent })).toBeOnTheScreen();
      await fillAndJoin();
      await waitFor(() => expect(setUserEmailSettingsOptInStatus).toHaveBeenCalledTimes(1));
      BaseStore.setBaseStore(undefined);
      expect(setUserEmailSettingsOptInStatus).toHaveBeenCalledWith(expect.objectContaining({ optinvalue: consent }));
      expect(register.mock.calls[0]?.[0]).toMatchObject({ optIn: consent });
    },
  );

  const leave = () => act(() => navigation.setRoot({ stack: { children: [{ component: { name: 'LoginScreen' } }] } }));

  test.each(editions)('%s: closing the registration form cancels the registration request', async (edition) => {
    enterEnvironment(edition);
    const register = jest.fn((_account: object, _token: CancelToken) => new Promise(() => {}));
    // With this loyalty programme, the form has fewer required fields.
    BaseStore.setBaseStore({ loyaltySystem: 'GOLDLOOP_GLOBAL' });
    await join(register, {});
    await waitFor(() => expect(register).toHaveBeenCalledTimes(1));
    await leave();
    BaseStore.setBaseStore(undefined);
    expect(register.mock.calls[0]?.[1].reason).toBeDefined();
  });

  test.each(editions)('%s: a registration modal closes before it calls `onAccountCreated`', async (edition) => {
    enterEnvironment(edition);
    BaseStore.setBaseStore({ loyaltySystem: 'GOLDLOOP_GLOBAL' });
    const close = jest.spyOn(navigation, 'dismissModal');
    const onAccountCreated = jest.fn(() => expect(close).toHaveBeenCalledTimes(1));
    await join({ customerId: '7' }, { onAccountCreated, dismissOnCreated: true });
    await waitFor(() => expect(onAccountCreated).toHaveReturnedTimes(1));
    BaseStore.setBaseStore(undefined);
    close.mockRestore();
  });

  test('an account counts as created even if every step after it fails', async () => {
    const [onAccountCreated, onCancel] = [jest.fn(), jest.fn()];
    await join({ customerId: '7', auth: {} }, { onAccountCreated, onCancel });
    await waitFor(() => expect(onAccountCreated).toHaveBeenCalledTimes(1));
    await leave();
    expect(onCancel).not.toHaveBeenCalled();
  });

  test('closing the registration form before the member data is loaded calls `onCancel`', async () => {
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

  test.each(editions)('%s: if the server does not answer, the registration form keeps all input', async (edition) => {
    enterEnvironment(edition);
    BaseStore.setBaseStore({ loyaltySystem: 'GOLDLOOP_GLOBAL' });
    await join(createAndLogVellsError({ errorType: 'NetworkError' }), {});
    expect(await screen.findByText(/check your Internet connection/)).toBeOnTheScreen();
    BaseStore.setBaseStore(undefined);
    const { UserNameInput, PasswordInput } = CreateAccountScreen;
    expect([getFieldValue(UserNameInput), getFieldValue(PasswordInput)]).toEqual(['kim@example.com', validPassword]);
  });

  test('a refused registration clears only the password, and closing the screen then calls `onCancel`', async () => {
    const [onAccountCreated, onCancel] = [jest.fn(), jest.fn()];
    await join(networkError, { onAccountCreated, onCancel });
    expect(await screen.findByText(/Unexpected error/)).toBeOnTheScreen();
    const { FirstNameInput, PasswordInput } = CreateAccountScreen;
    expect([getFieldValue(FirstNameInput), getFieldValue(PasswordInput)]).toEqual(['Kim', '']);
    await leave();
    expect(onCancel).toHaveBeenCalledTimes(1);
    expect(onAccountCreated).not.toHaveBeenCalled();
  });
});

test.each([
  ['a forgotten password', 'ForgotPWEmailScreen'],
  ['a locked account', 'HybrisResetScreen'],
])('a member who logs in while the reset e-mail for %s is being sent stays logged in', async (_which, letterScreen) => {
  const client = VellsClient.getInstance();
  const logout = jest.fn();
  let answer = (_reply: object) => {};
  const replies = {
    resetPassword: { resetUserPassword: () => new Promise<object>((resolve) => (answer = resolve)) },
    auth: { logout },
  };
  await renderScreen(letterScreen, { email: 'kim@example.com' }, { replies, state });
  await press(ResetPasswordScreen.SendButton);
  await act(() => navigation.setRoot({ stack: { children: [{ component: { name: 'LoginScreen' } }] } }));
  await credentialStore.setRefreshToken('r');
  await client.setHybrisAuthInfo({ accessToken: 'a', guestMode: false });
  await act(async () => answer({}));
  await fireEvent.press(await screen.findByText('Reset password email sent'));
  client.removeHybrisAuthInfo();
  await credentialStore.removeOnLogout();
  expect(logout).not.toHaveBeenCalled();
});

test('without a connection, the reset form does not call the e-mail address invalid', async () => {
  const replies = { resetPassword: { resetUserPassword: createAndLogVellsError({ errorType: 'NetworkError' }) } };
  await renderScreen('ForgotPWEmailScreen', { email: 'kim@example.com' }, { replies, state });
  await press(ResetPasswordScreen.SendButton);
  expect(await screen.findByText(/check your Internet connection/)).toBeOnTheScreen();
  const covered = { includeHiddenElements: true };
  expect(screen.getByTestId(ResetPasswordScreen.SendButton, covered)).toBeEnabled();
});

test('the screen says that a reset e-mail is on its way only after it has been sent', async () => {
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
  // Closes the toast. Otherwise the toast of the next test would appear too late.
  await fireEvent.press(screen.getByRole('alert'));
});

test('a new default card counts as saved even if the list of cards is still out of date', async () => {
  const payments = [
    { id: '1', cardNumber: '************1111', defaultPayment: true },
    { id: '2', cardNumber: '************4444' },
  ];
  const user = { fetchPaymentInfos: async () => ({ payments }), updatePaymentInfo: async () => ({}) };
  await renderScreen('PaymentMethodsScreen', {}, { replies: { user } as never });
  await fireEvent.press(await screen.findByRole('button', { name: 'Save as Default 4444' }));
  // Closes the toast. Otherwise the toast of the next test would appear too late.
  await fireEvent.press(await screen.findByText('Default Payment Set'));
});

test('a saved card is not removed if the member cancels', async () => {
  const removePaymentInfo = jest.fn();
  const user = { fetchPaymentInfos: { payments: [{ id: '2', cardNumber: '************4444' }] }, removePaymentInfo };
  await renderScreen('PaymentMethodsScreen', {}, { replies: { user } as never });
  await fireEvent.press(await screen.findByRole('button', { name: 'Remove payment method. 4444' }));
  await fireEvent.press(await screen.findByRole('button', { name: /^cancel$/i }));
  await waitFor(() => expect(screen.queryByRole('button', { name: /^cancel$/i })).toBeNull());
  expect(removePaymentInfo).not.toHaveBeenCalled();
});

test('the app says that the password was changed, even if the login with the new password fails', async () => {
  const replies = { resetPassword: { changeUserPassword: {} }, auth: { login: networkError, guestLogin: {} } };
  await renderScreen('LoginScreen', {}, { replies, state });
  const passProps = { token: resetToken, navTransitionType: 'showModal' };
  await act(() => navigation.showModal({ component: { name: 'ForgotPWChangePasswordScreen', passProps } }));
  await fill(ResetPasswordScreen.NewPasswordInput, validPassword);
  await fill(ResetPasswordScreen.ConfirmPasswordInput, validPassword);
  await press(ResetPasswordScreen.ResetPasswordButton);
  expect(await screen.findByText(/successfully updated. Log in with your new password./)).toBeOnTheScreen();
  await waitFor(() => expect(screen.queryByTestId(ResetPasswordScreen.NewPasswordInput)).toBeNull());
  expect(screen.getByTestId(LoginScreen.EmailInput)).toBeOnTheScreen();
});

test('an invalid reset link shows a message that the link is no longer valid', async () => {
  const used = createAndLogVellsError({ errorType: VellsErrorType.InvalidResetLink });
  const replies = { resetPassword: { changeUserPassword: used } };
  await renderScreen(
    'ForgotPWChangePasswordScreen',
    { token: resetToken, navTransitionType: 'push' },
    { replies, state },
  );
  await fill(ResetPasswordScreen.NewPasswordInput, validPassword);
  await fill(ResetPasswordScreen.ConfirmPasswordInput, validPassword);
  await press(ResetPasswordScreen.ResetPasswordButton);
  expect(await screen.findByText(/no longer valid/)).toBeOnTheScreen();
});

async function changePasswordTo(password: string) {
  for (const label of ['enter current password', 'enter new password', 're-enter new password'])
    await fireEvent.changeText(screen.getByLabelText(label), password);
  await fireEvent.press(screen.getByRole('button', { name: 'save' }));
}

test('after a lost answer to a password change, the message does not advise the member to try again', async () => {
  const changePassword = createAndLogVellsError({ errorType: VellsErrorType.OutcomeUnknown });
  await renderScreen('ChangePasswordScreen', {}, { replies: { user: { changePassword } } });
  await changePasswordTo(validPassword);
  expect(await screen.findByText(/can't tell yet whether your password was changed/)).toBeOnTheScreen();
  expect(screen.queryByText(/try again/i)).toBeNull();
});

test('a member who declines to log in again for a password change is logged out', async () => {
  const logout = jest.fn();
  const cancelled = createAndLogVellsError({ errorType: VellsErrorType.UserCancelledLogin });
  await renderScreen(
    'ChangePasswordScreen',
    {},
    { replies: { user: { changePassword: cancelled }, auth: { logout } } },
  );
  await changePasswordTo(validPassword);
  await waitFor(() => expect(logout).toHaveBeenCalledWith(true));
});

test('after a change of the e-mail address, the login form shows the new address, so that a typing error is visible', async () => {
  const sam = { uid: 'sam@example.com', firstName: 'Sam' };
  const replies = { user: { saveUser: {} }, auth: { logout: {} } } as never;
  await renderScreen('PersonalInfoScreen', {}, { replies, state: { ...state, user: { data: sam } } });
  await fill(PersonalInformationScreen.EmailInput, 'sma@example.com');
  await press(PersonalInformationScreen.SaveButton);
  await waitFor(() => expect(getFieldValue(LoginScreen.EmailInput)).toBe('sma@example.com'));
});

test('saving a new name sends all fields of the form, because the server can delete missing fields', async () => {
  const saveUser = jest.fn();
  const user = { data: { uid: 'sam@example.com', firstName: 'Sam', lastName: 'Rivera' } };
  await renderScreen('PersonalInfoScreen', {}, { replies: { user: { saveUser } }, state: { ...state, user } });
  await fill(PersonalInformationScreen.FirstNameInput, 'Samuel');
  await press(PersonalInformationScreen.SaveButton);
  await waitFor(() =>
    expect(saveUser).toHaveBeenCalledWith({ firstName: 'Samuel', lastName: 'Rivera', preferences: {} }),
  );
});

test('Europe: phone numbers are accepted in the usual formats, and saving the form does not subscribe the member to e-mails', async () => {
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
  expect(getFieldValue(PersonalInformationScreen.PhoneNumberInput)).toBe('0221 123 456');
  await fill(PersonalInformationScreen.PhoneNumberInput, '+49 (0)30/123-456');
  await press(PersonalInformationScreen.SaveButton);
  await waitFor(() =>
    expect(saveUser).toHaveBeenCalledWith(expect.objectContaining({ phoneNumber: '+49 30 123 456', optIn: false })),
  );
  enterEnvironment('vka_local');
});

test('the e-mail settings screen sends no request when it opens, and offers a retry if an earlier request has failed', async () => {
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

describe('Europe: the communication preferences', () => {
  const { EmailCommunicationCheckBox, SMSCommunicationCheckBox } = automation.id.CommunicationPreferenceScreen;

  async function pressBox(id: string, saveUser: jest.Mock, setUserEmailSettingsOptInStatus = jest.fn()) {
    const loyaltyProfile = { EmailIsOptIn: true, SMSIsOptin: false };
    const ella = { uid: 'ella@example.com', phoneNumber: '+44 20 5550142', loyaltyProfile };
    const replies = { user: { saveUser, setUserEmailSettingsOptInStatus } } as never;
    await renderScreen('CommunicationPreferencesScreen', {}, { replies, state: { user: { data: ella } } });
    await press(id);
  }
  beforeEach(() => enterEnvironment('vke_local'));
  afterEach(() => {
    BaseStore.setBaseStore(undefined);
    enterEnvironment('vka_local');
  });

  test.each([
    ['text messages', SMSCommunicationCheckBox, { SMSIsOptin: true }],
    ['e-mails', EmailCommunicationCheckBox, { EmailIsOptIn: false }],
  ])('the box for %s changes only the consent for them', async (_what, id, consent) => {
    const saveUser = jest.fn();
    await pressBox(id, saveUser);
    await waitFor(() => expect(saveUser).toHaveBeenCalledTimes(1));
    const { EmailIsOptIn, SMSIsOptin } = saveUser.mock.calls[0][0];
    expect({ EmailIsOptIn, SMSIsOptin }).toEqual(consent);
  });

  test('in the global loyalty programme, the box for e-mails changes the mailing list', async () => {
    BaseStore.setBaseStore({ loyaltySystem: 'GOLDLOOP_GLOBAL' });
    const [saveUser, changeList] = [jest.fn(), jest.fn()];
    await pressBox(EmailCommunicationCheckBox, saveUser, changeList);
    await waitFor(() => expect(changeList).toHaveBeenCalledWith(expect.objectContaining({ optinvalue: true })));
    expect(saveUser).not.toHaveBeenCalled();
  });

  test('a consent that could not be saved is not shown as given', async () => {
    await pressBox(SMSCommunicationCheckBox, jest.fn().mockRejectedValue(networkError));
    await fireEvent.press(await screen.findByTestId(automation.id.NetworkErrorPopup.NetworkErrorButton));
    expect(await screen.findByTestId(SMSCommunicationCheckBox)).not.toBeChecked();
  });
});

test('India: the box for text messages changes only the consent for them', async () => {
  enterEnvironment('merak_local');
  const saveUser = jest.fn();
  const member = { uid: 'asha@example.com', c_addToEmailList: true, c_addToSmsList: false };
  const script = { replies: { user: { saveUser } }, state: { user: { data: member } } } as never;
  await renderScreen('CommunicationPreferencesScreen', {}, script);
  await press(automation.id.CommunicationPreferenceScreen.SMSCommunicationCheckBox);
  await fireEvent.press(screen.getByRole('button', { name: /^save$/i }));
  await waitFor(() => expect(saveUser).toHaveBeenCalledTimes(1));
  enterEnvironment('vka_local');
  expect(saveUser).toHaveBeenCalledWith({ c_addToEmailList: true, c_addToSmsList: true });
});

test('a saved size can be deleted', async () => {
  const productType = { code: 'shirts', productSizeType: 'ONE_DIMENTIONAL' };
  const deleteSize = jest.fn();
  const savedSizes = [{ productType, size: 'L' }];
  await renderScreen('EditMySizeScreen', { productType }, {
    replies: { mySize: { deleteSize }, user: { fetchUser: { savedSizes: [] } } },
    state: {
      user: { data: { uid: 'sam@example.com', savedSizes } },
      mySize: { data: { sizes: { shirts: [{ code: 'size', name: 'Size', values: ['S', 'L'] }] } } },
    },
  } as never);
  expect(screen.getByText('My Size: L')).toBeOnTheScreen();
  await press(automation.id.EditMySizeScreen.DeleteCTA);
  await waitFor(() => expect(screen.queryByText('My Size: L')).toBeNull());
  expect(deleteSize).toHaveBeenCalledWith({ code: 'shirts' });
});

test('an error message appears if changed quiz answers could not be saved', async () => {
  const answers = [{ id: 'slim', text: 'Slim', selected: false }];
  const onboardingQuiz = { unanswered_count: 0, questions: [{ id: 'fit', title: 'Your fit', answers }] };
  const features = [{ feature: 'App_Onboarding_Quiz', enabled: true }];
  await renderScreen('EmailSettingsScreen', {}, {
    replies: { onboarding: { updateOnboarding: networkError } },
    state: {
      user: { data: { uid: 'sam@example.com', customerId: '7' } },
      onboarding: { data: { onboardingQuiz } },
      baseStore: { data: { features } },
    },
  } as never);
  await fireEvent.press(screen.getByRole('button', { name: 'Your fit' }));
  await fireEvent.press(await screen.findByRole('checkbox', { name: 'Slim' }));
  await press(automation.id.EmailSettingsScreen.SavePreferencesCTA);
  expect(await screen.findByTestId(automation.id.NetworkErrorPopup.NetworkErrorButton)).toBeOnTheScreen();
});
