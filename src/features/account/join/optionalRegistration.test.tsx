import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { renderScreen } from '@/app/testing';
import { User } from '@/core/user';
import { vkeDataSource } from '@/data';
import { enterEnvironment } from '@/env/testing';
import { automation } from '@/ui/automation';

const testIds = automation.id.OptionalRegistrationScreen;
const createQuestion = (id: string, ...texts: string[]) => ({
  id,
  text: `${id}?`,
  title: id,
  answers: texts.map((text) => ({ id: `${id}-${text}`, text, selected: false })),
});
const quiz = { questions: [createQuestion('fit', 'Slim', 'Loose'), createQuestion('colour', 'Blue', 'Black')] };

const getSentValues = () => [saveUser, saveMember, optionalUpdateQuiz].map(({ mock }) => mock.calls[0]?.[0]);
const { misc, user } = vkeDataSource;
const saveUser = jest.spyOn(user, 'saveUser').mockResolvedValue();
const saveMember = jest.spyOn(misc, 'member').mockResolvedValue({});
const birth_date = { month: 11, year: 1990 };
jest.spyOn(user, 'fetchUser').mockResolvedValue({ uid: 'kim@example.com', preferences: { birth_date } } as never);
const optionalUpdateQuiz = jest.spyOn(misc, 'optionalUpdateQuiz').mockResolvedValue({});
jest.spyOn(misc, 'optionalFetchQuiz').mockResolvedValue(quiz as never);

jest
  .spyOn(vkeDataSource.member, 'fetchMemberDetailsApiFactory')
  .mockResolvedValue({ totalPoints: 100, consumerId: 'C1' });

const onFinishQuiz = jest.fn();

beforeEach(async () => {
  jest.clearAllMocks();
  enterEnvironment('vke_local');
  await renderScreen('OptionalRegistrationScreenVKE', { onFinishQuiz });
});

test('the quiz answers are saved even if the first question has no answer', async () => {
  await fireEvent.press(await screen.findByText('Black'));
  await fireEvent.changeText(screen.getByTestId(testIds.BirthdayInput), '05/11/1990');
  await fireEvent.press(screen.getByTestId(testIds.SubmitCTA));
  await waitFor(() => expect(onFinishQuiz).toHaveBeenCalledTimes(1));
  expect(getSentValues()).toEqual([
    { preferences: { birth_date }, consumerId: 'C1' },
    { birthday: '05/11/1990' },
    [
      { id: 'fit', answers: [] },
      { id: 'colour', answers: [{ id: 'colour-Black' }] },
    ],
  ]);
  // Later changes of the member's record send the birthday again, so the birthday in the app must be up to date.
  await waitFor(() => expect(User.getBirthday()).toEqual(birth_date));
});

test('the shopper can skip all questions, and then nothing is sent', async () => {
  await fireEvent.press(await screen.findByTestId(testIds.NotNowCTA));
  await fireEvent.press(screen.getByTestId(testIds.SubmitCTA));
  await waitFor(() => expect(onFinishQuiz).toHaveBeenCalledTimes(1));
  expect(getSentValues()).toEqual([undefined, undefined, undefined]);
});

test('if saving the birthday fails, the screen stays open and can send it again', async () => {
  const lost = { isVellsError: true, uiMessage: 'No connection' };
  saveMember.mockRejectedValueOnce(lost);
  await fireEvent.changeText(await screen.findByTestId(testIds.BirthdayInput), '05/11/1990');
  await fireEvent.press(screen.getByTestId(testIds.SubmitCTA));
  expect(await screen.findByText(lost.uiMessage)).toBeOnTheScreen();
  expect(onFinishQuiz).not.toHaveBeenCalled();
  // The button ignores a second press within half a second, so the test waits.
  await new Promise((resolve) => setTimeout(resolve, 500));
  await fireEvent.press(screen.getByTestId(testIds.SubmitCTA));
  await waitFor(() => expect(onFinishQuiz).toHaveBeenCalledTimes(1));
  expect(saveMember).toHaveBeenCalledTimes(2);
});
