import { act, configure, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { renderScreen } from '@/app/testing';
import { VellsClient } from '@/core/client';
import { createAndLogVellsError } from '@/core/errors';
import { User } from '@/core/user';
import { vkeDataSource } from '@/data';
import { splitContentCards } from '@/data/contentCards';
import { enterEnvironment } from '@/env/testing';
import type { ContentCard } from '@/platform/marketing';
import { stage } from '@/platform/stage';
import { keyValueStore } from '@/platform/storage';
import { getMessageBlocks } from './messageBlocks';
import { getRedemptionURL } from './musicOffer';
import { getRafflePrice, isAnswerCorrect, isEntrySuccessful } from './raffle';

// The first test takes longer, because it also loads the modules of the screens.
configure({ asyncUtilTimeout: 5000 });

test.each([
  ['fields without a number form the first block', { ctaURL: 'a', ctaTitle: 'A', imageURL: 'i' }, ['0 i A>a']],
  [
    'missing numbers and blocks after the last button are left out',
    { ctaURL: 'a', ctaURL2: 'b', ctaTitle2: 'B', imageURL3: 'i' },
    ['0', '2 B>b'],
  ],
  [
    'a huge number creates no blocks in between',
    { ctaURL999999999: 'a', ctaTitle999999999: 'A' },
    ['0', '999999999 A>a'],
  ],
  ['a title without a link is not a button', { ctaURL: ['a', ''], ctaTitle: ['A', 'B', 'C'] }, ['0 A>a']],
])('blocks of a message: %s', (_, extras, expected) => {
  const blocks = getMessageBlocks(extras).map(({ number, imageURL, buttons }) =>
    [number, imageURL, ...buttons.map(({ title, link }) => `${title}>${link}`)]
      .filter((part) => part !== undefined)
      .join(' '),
  );
  expect(blocks).toEqual(expected);
});

test.each([
  [[{ denim: 'SUCCESS' }], true],
  [{ entry: { denim: 'NOT_ASSIGNED' } }, true],
  [[{ other: 'SUCCESS' }], false],
  [[{ denim: 'FAILED' }], false],
  [undefined, false],
])('whether the reply %j means a successful entry', (reply, expected) =>
  expect(isEntrySuccessful(reply, 'denim')).toBe(expected),
);

test('the price of a raffle is the one of the latest entry, and `correct_answer` counts from one', () => {
  const paid = (id: string, pointsFixed: number) => ({ points: 0, date: '', benefit: { id, pointsFixed } });
  expect(getRafflePrice([paid('a', 10), paid('a', 40), paid('b', 5)], 'a')).toBe(40);
  expect(getRafflePrice([{ points: 5, date: '' } as never])).toBe(0);
  const question = { answer_text: ['Five', 'Six'], correct_answer: '2' };
  expect([isAnswerCorrect(question, 'Six'), isAnswerCorrect(question, 'Five'), isAnswerCorrect({}, undefined)]).toEqual(
    [true, false, false],
  );
});

test('a member gets one link for the music offer, which is requested only once', async () => {
  await keyValueStore.clear();
  const id = jest.spyOn(User, 'getHybrisId').mockReturnValue('sam');
  const request = jest
    .spyOn(VellsClient.getInstance().network, 'request')
    .mockResolvedValueOnce({ data: {} } as never)
    .mockResolvedValue({ data: { redemption_url: 'https://music.example/1' } } as never);
  expect(await getRedemptionURL()).toBe('');
  expect(await getRedemptionURL()).toBe('https://music.example/1');
  expect(await getRedemptionURL()).toBe('https://music.example/1');
  expect(request).toHaveBeenCalledTimes(2);
  // Without a customer id the link has no owner, so it is neither saved nor replaced by a saved one.
  id.mockReturnValue('');
  request.mockResolvedValueOnce({ data: { redemption_url: 'https://music.example/2' } } as never);
  expect([await getRedemptionURL(), await getRedemptionURL()]).toEqual([
    'https://music.example/2',
    'https://music.example/1',
  ]);
  expect(request).toHaveBeenCalledTimes(4);
  request.mockRestore();
  id.mockRestore();
});

const createMessage = (id: string, created: number, extras: ContentCard['extras'] = {}): ContentCard => ({
  id,
  type: 'Classic',
  title: id,
  extras,
  viewed: false,
  dismissed: false,
  created,
});

test('the latest message comes first, all messages can be read, and only a message with a link opens', async () => {
  const cards = [createMessage('Old', 1), createMessage('New', 2, { ctaURL: 'vell://app/shop', ctaTitle: 'Go' })];
  stage.scriptAnswer('marketing', 'cards', cards);
  await renderScreen('InboxScreen', {}, { state: { braze: { data: splitContentCards(cards) } } });
  const rows = await screen.findAllByText(/^(Old|New)$/);
  expect(rows.map(({ props }) => props.children)).toEqual(['New', 'Old']);
  await fireEvent.press(screen.getByText('Old'));
  await waitFor(() => expect(stage.calls('marketing', 'impression')).toMatchObject([{ args: ['Old'] }]));
  expect(screen.queryByRole('button', { name: 'go' })).toBeNull();
  await fireEvent.press(screen.getByText('New'));
  expect(await screen.findByRole('button', { name: 'go' })).toBeTruthy();
});

test('a long inbox draws only the messages near the visible area', async () => {
  const cards = Array.from({ length: 500 }, (_, at) => createMessage(`Letter ${at}`, at));
  stage.scriptAnswer('marketing', 'cards', cards);
  await renderScreen('InboxScreen', {}, { state: { braze: { data: splitContentCards(cards) } } });
  expect((await screen.findAllByText(/^Letter/)).length).toBeLessThan(50);
});

const raffle = {
  step_1_entry: { headline_text: 'Take part', button_text: 'Enter' },
  step_2_question: [
    { question_text: 'Buttons?', answer_text: ['Five', 'Six'], correct_answer: '2', button_text: 'Send' },
  ],
  confirmation: { headline_text: 'Good luck' },
};
const benefit = { bannerContent: { benefit_name: 'denim', shared_content: { raffle_content: [raffle] } } };
const stateWithCoins: object = { memberDetails: { data: { totalPoints: 710 } } };
function openRaffle(state = {}, offered: object = benefit) {
  enterEnvironment('vke_local');
  return renderScreen(
    'InboxItemScreen',
    { message: { title: 'Raffle' }, benefit: offered },
    { state: { ...stateWithCoins, ...state } },
  );
}

async function enterRaffle(state = {}) {
  await openRaffle(state);
  await fireEvent.press(await screen.findByRole('button', { name: 'enter' }));
  await fireEvent.press(screen.getByRole('radio', { name: 'Six' }));
  await fireEvent.press(screen.getByRole('button', { name: 'send' }));
}

test('a raffle asks its question, and a refused entry can be tried again', async () => {
  const enter = jest.spyOn(vkeDataSource.user, 'raffleEntrySweepstakes');
  enter.mockRejectedValueOnce(new Error('Refused')).mockResolvedValue([{ denim: 'SUCCESS' }]);
  await enterRaffle();
  await fireEvent.press(await screen.findByRole('button', { name: 'try again' }));
  await fireEvent.press(screen.getByRole('button', { name: 'send' }));
  expect(await screen.findByText('Good luck')).toBeTruthy();
  expect(enter).toHaveBeenLastCalledWith({ answer: 'Y', benefitName: 'denim', balance: 710 });
  enter.mockRestore();
});

test('a member whose balance is unknown can still enter a raffle', async () => {
  const enter = jest.spyOn(vkeDataSource.user, 'raffleEntrySweepstakes').mockResolvedValue([{ denim: 'SUCCESS' }]);
  await enterRaffle({ memberDetails: { data: {} } });
  expect(await screen.findByText('Good luck')).toBeTruthy();
  enter.mockRestore();
});

test.each(['OutcomeUnknown', 'UserCancelledLogin'] as const)(
  'after %s the raffle offers no second entry, because that could cost coins twice',
  async (errorType) => {
    const enter = jest.spyOn(vkeDataSource.user, 'raffleEntrySweepstakes');
    enter.mockRejectedValueOnce(createAndLogVellsError({ errorType }));
    await enterRaffle();
    expect(await screen.findByRole('alert')).toBeOnTheScreen();
    expect(screen.queryByRole('button', { name: 'try again' })).toBeNull();
    enter.mockRestore();
  },
);

test('a raffle that is closed during an entry shows the result when it opens again, and sends only one entry', async () => {
  let answer = (_reply: object) => {};
  const reply = new Promise<object>((resolve) => {
    answer = resolve;
  });
  const enter = jest.spyOn(vkeDataSource.user, 'raffleEntrySweepstakes').mockReturnValue(reply);
  await enterRaffle();
  await waitFor(() => expect(enter).toHaveBeenCalled());
  await screen.unmount();
  await openRaffle();
  await fireEvent.press(await screen.findByRole('button', { name: 'enter' }));
  expect(screen.queryByRole('radio')).toBeNull();
  await act(async () => answer([{ denim: 'SUCCESS' }]));
  expect(await screen.findByText('Good luck')).toBeTruthy();
  expect(enter).toHaveBeenCalledTimes(1);
  enter.mockRestore();
});

test('a raffle without a question can be entered without an answer', async () => {
  const { step_1_entry } = raffle;
  const shared_content = { raffle_content: [{ step_1_entry }] };
  await openRaffle({}, { bannerContent: { benefit_name: 'denim', shared_content } });
  await fireEvent.press(await screen.findByRole('button', { name: 'enter' }));
  expect(await screen.findByRole('button', { name: 'enter' })).toBeEnabled();
});

test('while the price of a raffle is unknown, members must answer the question before they can enter, as if the entry cost coins', async () => {
  const fetchTransactions = jest.spyOn(vkeDataSource.loyalty, 'fetchGoldLoopTransactions');
  for (const isFree of [false, true]) {
    if (isFree) fetchTransactions.mockResolvedValue([]);
    else fetchTransactions.mockRejectedValue(createAndLogVellsError({ errorType: 'Unexpected' }));
    // The profile has stored a list that contains only earned coins.
    await openRaffle({ loyalty: { data: { goldLoopTransation: [] } } });
    await fireEvent.press(await screen.findByRole('button', { name: 'enter' }));
    expect(screen.queryAllByText('0')).toHaveLength(isFree ? 1 : 0);
    expect(screen.queryAllByRole('button', { name: 'send', disabled: !isFree })).toHaveLength(1);
    await screen.unmount();
  }
  fetchTransactions.mockRestore();
});
