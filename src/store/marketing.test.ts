import { getEGiftCardFormData, setEGiftCardFormData } from '@/commerce/giftCards';
import { fillRuntime } from '@/core/runtime';
import { vellsDataSource } from '@/data';
import { member } from '@/data/testing';
import { stage } from '@/platform/stage';
import { chainActionCreators } from './chains';
import { handleLogout } from './logout';
import {
  identifyBrazeUser,
  requestContentCardsRefresh,
  setBrazeCustomAttribute,
  startBrazeContentCardListener,
} from './marketing';
import { withStore } from './testing';

const { dispatch, getState, client } = withStore();

const getCalls = (op: string) => stage.calls('marketing', op).map(({ args }) => args.slice(0, 2));
const waitForBackground = () => new Promise((resolve) => setTimeout(resolve, 100));

async function signIn() {
  await vellsDataSource.auth.login(member);
  return chainActionCreators().user.fetchUser(dispatch);
}

beforeEach(() => stage.reset());
afterEach(() => jest.restoreAllMocks());

test('the marketing service gets `isAnonymous` for everybody, and for members the data that it lacks', async () => {
  await identifyBrazeUser();
  await waitForBackground();
  expect([getCalls('set'), getCalls('setCustomAttribute')]).toEqual([[], [['isAnonymous', true]]]);

  const user = await signIn();
  stage.reset();
  const { user: source } = vellsDataSource;
  jest.spyOn(source, 'fetchBrazeProfile').mockResolvedValue({ brazeId: '1', firstname: user.firstName } as never);
  // The member record keeps the language of the registration, but the marketing service must get the current one.
  jest.spyOn(client, 'getUserLanguage').mockReturnValue('FR');
  await identifyBrazeUser({ ...user, language: { isocode: 'en_US' } });
  await waitForBackground();
  expect(getCalls('set')).toEqual(
    expect.arrayContaining([
      ['language', 'fr'],
      ['email', member.username],
      ['lastName', user.lastName],
      ['country', 'US'],
    ]),
  );
  expect(getCalls('set')).not.toContainEqual(['firstName', user.firstName]);
  expect(getCalls('setCustomAttribute')).toContainEqual(['isAnonymous', false]);
});

test('a member’s data is not assigned to the next person', async () => {
  const user = await signIn();
  stage.reset();
  let answer = (_profile: object) => {};
  jest.spyOn(vellsDataSource.user, 'fetchBrazeProfile').mockReturnValue(
    new Promise((resolve) => {
      answer = resolve as typeof answer;
    }),
  );
  await identifyBrazeUser(user);
  await identifyBrazeUser();
  answer({});
  await waitForBackground();
  expect(getCalls('set')).toEqual([]);
});

test('an attribute is stored only after the service has accepted it', async () => {
  await setBrazeCustomAttribute('drop', 'a');
  stage.scriptAnswer('marketing', 'setCustomAttribute', new Error('away'));
  await expect(setBrazeCustomAttribute('drop', 'b')).rejects.toThrow('away');
  expect(getState().user.data.brazeProfile?.customattributes).toEqual({ drop: 'a' });
});

test('refreshing the content cards ends even if the service cannot be reached', async () => {
  startBrazeContentCardListener(dispatch);
  stage.scriptAnswer('marketing', 'refresh', new Error('away'));
  requestContentCardsRefresh(dispatch);
  expect(getState().braze.hasPendingRequest).toBe(true);
  await waitForBackground();
  expect(getState().braze.hasPendingRequest).toBe(false);
});

test('refreshing the content cards ends after a timeout', () => {
  jest.useFakeTimers();
  stage.scriptAnswer('marketing', 'refresh', () => new Promise(() => {}));
  requestContentCardsRefresh(dispatch);
  jest.advanceTimersByTime(10_000);
  expect(getState().braze.hasPendingRequest).toBe(false);
  jest.useRealTimers();
});

test('messages to a member who has logged out are dropped, even if they arrive late', async () => {
  startBrazeContentCardListener(dispatch);
  const card = { id: '1', title: 'Dear Sam', extras: {}, viewed: false, dismissed: false, created: 1 };
  const letters = () => getState().braze.data.inbox.map(({ title }) => title);
  const user = await signIn();
  jest.spyOn(vellsDataSource.user, 'fetchBrazeProfile').mockResolvedValue({} as never);
  await identifyBrazeUser(user);
  stage.emit('marketing', 'contentCardsUpdated', { cards: [card] });
  expect(letters()).toEqual(['Dear Sam']);

  stage.scriptAnswer('marketing', 'refresh', async () => {
    await waitForBackground();
    return [card];
  });
  requestContentCardsRefresh(dispatch);
  await vellsDataSource.auth.logout(false);
  stage.emit('marketing', 'contentCardsUpdated', { cards: [card] });
  expect(letters()).toEqual([]);
  await identifyBrazeUser();
  await waitForBackground();
  await waitForBackground();
  expect(letters()).toEqual([]);
  expect(getState().braze.hasPendingRequest).toBe(false);
});

test('a log-out is reported with the member’s properties', async () => {
  await signIn();
  const hardRestart = jest.fn().mockResolvedValue(undefined);
  fillRuntime({ hardRestart });
  await setEGiftCardFormData({ recipientEmail: 'a@example.com' });
  stage.reset();
  stage.scriptNextAnswer('analytics', 'identify', new Error('The analytics service cannot be reached.'));
  await handleLogout(member.username, false);
  expect(client.isGuestUser()).toBe(true);
  expect(hardRestart).toHaveBeenCalledTimes(1);
  const [[event, properties] = []] = stage.calls('analytics', 'track').map(({ args }) => args);
  expect([event, properties]).toEqual([
    'Logout',
    expect.objectContaining({ action_detail: 'manual', customer_auth_status: 'authenticated' }),
  ]);
  expect(stage.calls('analytics', 'reset')).toHaveLength(1);
  expect(await getEGiftCardFormData()).toBe(false);
});
