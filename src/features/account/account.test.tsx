import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { renderScreen } from '@/app/testing';
import { createAndLogVellsError, VellsErrorType } from '@/core/errors';
import { fillRuntime } from '@/core/runtime';
import { navigation } from '@/platform/navigation';
import { stage } from '@/platform/stage';
import { automation } from '@/ui/automation';

const { CreateAccountScreen, LoginScreen, ResetPasswordScreen } = automation.id;

const fill = (id: string, text: string) => fireEvent.changeText(screen.getByTestId(id), text);
const press = (id: string) => fireEvent.press(screen.getByTestId(id));
const textIn = (id: string) => screen.getByTestId(id).props.value;

const secret = 'Cotton-2026';
const token = 'token-of-the-letter';
const state = { baseStore: { data: { features: [{ feature: 'app_gated_checkout', enabled: true }] } } };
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
    await renderScreen('LoginScreen', props, { replies: { auth: { login } }, state });
    await fill(LoginScreen.EmailInput, 'Kim@example.com');
    await fill(LoginScreen.PasswordInput, secret);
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

  test('whoever is signed in goes on, though the bag cannot be fetched', async () => {
    const onLoggedIn = jest.fn();
    await openLogin({ access_token: 'a' }, { onLoggedIn });
    fillRuntime({ fetchDataAfterGuestSignIn: failing });
    await press(LoginScreen.LoginButton);
    await waitFor(() => expect(onLoggedIn).toHaveBeenCalledWith({ tab: 'DISCOVER' }));
    expect(screen.queryByText(/password are incorrect/)).toBeNull();
  });
});

describe('joining', () => {
  async function join(register: object, props: object) {
    const user = {
      getUserEmailSettingsOptInStatus: offline,
      setUserEmailSettingsOptInStatus: offline,
      saveUser: offline,
    };
    await renderScreen('CreateAccountScreen', props, { replies: { auth: { register }, user }, state });
    await fill(CreateAccountScreen.FirstNameInput, 'Kim');
    await fill(CreateAccountScreen.UserNameInput, 'kim@example.com');
    await fill(CreateAccountScreen.PasswordInput, secret);
    await press(CreateAccountScreen.CreateAccountButton);
  }
  const leave = () => act(() => navigation.setRoot({ stack: { children: [{ component: { name: 'LoginScreen' } }] } }));

  test('an account is one, though everything behind it fails', async () => {
    const [onAccountCreated, onCancel] = [jest.fn(), jest.fn()];
    await join({ customerId: '7', auth: {} }, { onAccountCreated, onCancel });
    await waitFor(() => expect(onAccountCreated).toHaveBeenCalledTimes(1));
    await leave();
    expect(onCancel).not.toHaveBeenCalled();
  });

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

test('who will not sign in again when a new password asks for it is signed out', async () => {
  const logout = jest.fn();
  const cancelled = createAndLogVellsError({ errorType: VellsErrorType.UserCancelledLogin });
  await renderScreen(
    'ChangePasswordScreen',
    {},
    { replies: { user: { changePassword: cancelled }, auth: { logout } } },
  );
  for (const label of ['enter current password', 'enter new password', 're-enter new password'])
    await fireEvent.changeText(screen.getByLabelText(label), secret);
  await fireEvent.press(screen.getByRole('button', { name: 'save' }));
  await waitFor(() => expect(logout).toHaveBeenCalledWith(true));
});
