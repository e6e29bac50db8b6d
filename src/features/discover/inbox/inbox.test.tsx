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
import { kv } from '@/platform/storage';
import { blocksOf } from './blocks';
import { getRedemptionURL } from './musicOffer';
import { costOf, isCorrect, isEntered } from './raffle';

// The first test also loads the screens' modules.
configure({ asyncUtilTimeout: 5000 });

test.each([
  ['a message of its own has no number', { ctaURL: 'a', ctaTitle: 'A', imageURL: 'i' }, ['0 i A>a']],
  [
    'gaps stay out, and so does what follows the last button',
    { ctaURL: 'a', ctaURL2: 'b', ctaTitle2: 'B', imageURL3: 'i' },
    ['0', '2 B>b'],
  ],
  [
    'a huge number makes no more blocks than there are',
    { ctaURL999999999: 'a', ctaTitle999999999: 'A' },
    ['0', '999999999 A>a'],
  ],
  ['titles without a link are no buttons', { ctaURL: ['a', ''], ctaTitle: ['A', 'B', 'C'] }, ['0 A>a']],
])('%s', (_, extras, expected) => {
  const shown = blocksOf(extras).map(({ number, imageURL, buttons }) =>
    [number, imageURL, ...buttons.map(({ title, link }) => `${title}>${link}`)]
      .filter((part) => part !== undefined)
      .join(' '),
  );
  expect(shown).toEqual(expected);
});

test.each([
  [[{ denim: 'SUCCESS' }], true],
  [{ entry: { denim: 'NOT_ASSIGNED' } }, true],
  [[{ other: 'SUCCESS' }], false],
  [[{ denim: 'FAILED' }], false],
  [undefined, false],
])('the reply %j to an entry', (reply, expected) => expect(isEntered(reply, 'denim')).toBe(expected));

test('a raffle costs what it cost last, and the right answer is counted from one', () => {
  const paid = (id: string, pointsFixed: number) => ({ points: 0, date: '', benefit: { id, pointsFixed } });
  expect(costOf([paid('a', 10), paid('a', 40), paid('b', 5)], 'a')).toBe(40);
  expect(costOf([{ points: 5, date: '' } as never])).toBe(0);
  const question = { answer_text: ['Five', 'Six'], correct_answer: '2' };
  expect([isCorrect(question, 'Six'), isCorrect(question, 'Five'), isCorrect({}, undefined)]).toEqual([
    true,
    false,
    false,
  ]);
});

test('a member gets one address for the music offer, and asks only once', async () => {
  await kv.clear();
  const id = jest.spyOn(User, 'getHybrisId').mockReturnValue('sam');
  const request = jest
    .spyOn(VellsClient.getInstance().network, 'request')
    .mockResolvedValueOnce({ data: {} } as never)
    .mockResolvedValue({ data: { redemption_url: 'https://music.example/1' } } as never);
  expect(await getRedemptionURL()).toBe('');
  expect(await getRedemptionURL()).toBe('https://music.example/1');
  expect(await getRedemptionURL()).toBe('https://music.example/1');
  expect(request).toHaveBeenCalledTimes(2);
  // Nobody can tell whose it is, so it is neither kept nor taken from somebody else.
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

const letter = (id: string, created: number, extras: ContentCard['extras'] = {}): ContentCard => ({
  id,
  type: 'Classic',
  title: id,
  extras,
  viewed: false,
  dismissed: false,
  created,
});

test('the latest message comes first; one that leads somewhere opens, and is read from then on', async () => {
  const cards = [letter('Old', 1), letter('New', 2, { ctaURL: 'vell://app/shop', ctaTitle: 'Go' })];
  stage.on('marketing', 'cards', cards);
  await renderScreen('InboxScreen', {}, { state: { braze: { data: splitContentCards(cards) } } });
  const rows = await screen.findAllByText(/^(Old|New)$/);
  expect(rows.map(({ props }) => props.children)).toEqual(['New', 'Old']);
  await fireEvent.press(screen.getByText('Old'));
  await waitFor(() => expect(stage.calls('marketing', 'impression')).toMatchObject([{ args: ['Old'] }]));
  expect(screen.queryByRole('button', { name: 'go' })).toBeNull();
  await fireEvent.press(screen.getByText('New'));
  expect(await screen.findByRole('button', { name: 'go' })).toBeTruthy();
});

test('of a full inbox only the letters near the screen are drawn', async () => {
  const cards = Array.from({ length: 500 }, (_, at) => letter(`Letter ${at}`, at));
  stage.on('marketing', 'cards', cards);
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
const coins: object = { memberDetails: { data: { totalPoints: 710 } } };
function openRaffle(state = {}, offered: object = benefit) {
  enterEnvironment('vke_local');
  return renderScreen(
    'InboxItemScreen',
    { message: { title: 'Raffle' }, benefit: offered },
    { state: { ...coins, ...state } },
  );
}

async function takePart(state = {}) {
  await openRaffle(state);
  await fireEvent.press(await screen.findByRole('button', { name: 'enter' }));
  await fireEvent.press(screen.getByRole('radio', { name: 'Six' }));
  await fireEvent.press(screen.getByRole('button', { name: 'send' }));
}

test('a raffle asks its question, and a refused entry can be tried again', async () => {
  const enter = jest.spyOn(vkeDataSource.user, 'raffleEntrySweepstakes');
  enter.mockRejectedValueOnce(new Error('Refused')).mockResolvedValue([{ denim: 'SUCCESS' }]);
  await takePart();
  await fireEvent.press(await screen.findByRole('button', { name: 'try again' }));
  await fireEvent.press(screen.getByRole('button', { name: 'send' }));
  expect(await screen.findByText('Good luck')).toBeTruthy();
  expect(enter).toHaveBeenLastCalledWith({ answer: 'Y', benefitName: 'denim', balance: 710 });
  enter.mockRestore();
});

test('who has no coins to show can enter a raffle all the same', async () => {
  const enter = jest.spyOn(vkeDataSource.user, 'raffleEntrySweepstakes').mockResolvedValue([{ denim: 'SUCCESS' }]);
  await takePart({ memberDetails: { data: {} } });
  expect(await screen.findByText('Good luck')).toBeTruthy();
  enter.mockRestore();
});

test.each(['OutcomeUnknown', 'UserCancelledLogin'] as const)(
  'after %s nobody is led to pay twice',
  async (errorType) => {
    const enter = jest.spyOn(vkeDataSource.user, 'raffleEntrySweepstakes');
    enter.mockRejectedValueOnce(createAndLogVellsError({ errorType }));
    await takePart();
    expect(await screen.findByRole('alert')).toBeOnTheScreen();
    expect(screen.queryByRole('button', { name: 'try again' })).toBeNull();
    enter.mockRestore();
  },
);

test('who closes a raffle while his entry is on its way finds it there, and pays once', async () => {
  let answer = (_reply: object) => {};
  const reply = new Promise<object>((resolve) => {
    answer = resolve;
  });
  const enter = jest.spyOn(vkeDataSource.user, 'raffleEntrySweepstakes').mockReturnValue(reply);
  await takePart();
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

test('a raffle without a question waits for no answer', async () => {
  const { step_1_entry } = raffle;
  const shared_content = { raffle_content: [{ step_1_entry }] };
  await openRaffle({}, { bannerContent: { benefit_name: 'denim', shared_content } });
  await fireEvent.press(await screen.findByRole('button', { name: 'enter' }));
  expect(await screen.findByRole('button', { name: 'enter' })).toBeEnabled();
});

test('a raffle whose price has not been read is not free: nobody pays for an entry without an answer', async () => {
  const read = jest.spyOn(vkeDataSource.loyalty, 'fetchGoldLoopTransactions');
  for (const isFree of [false, true]) {
    if (isFree) read.mockResolvedValue([]);
    else read.mockRejectedValue(createAndLogVellsError({ errorType: 'Unexpected' }));
    // The profile has read what brought coins, and nothing of what they went for.
    await openRaffle({ loyalty: { data: { goldLoopTransation: [] } } });
    await fireEvent.press(await screen.findByRole('button', { name: 'enter' }));
    expect(screen.queryAllByText('0')).toHaveLength(isFree ? 1 : 0);
    expect(screen.queryAllByRole('button', { name: 'send', disabled: !isFree })).toHaveLength(1);
    await screen.unmount();
  }
  read.mockRestore();
});
