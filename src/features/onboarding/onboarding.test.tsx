import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { renderScreen } from '@/app/testing';
import { backKey } from '@/platform/events';
import { geofencing } from '@/platform/geofencing';
import { navigation } from '@/platform/navigation';
import { permissions } from '@/platform/permissions';
import { stage } from '@/platform/stage';
import { keyValueStore } from '@/platform/storage';
import {
  getCurrentQuestionAnswers,
  getQuizAnswers,
  getQuizQuestions,
  type Quiz,
  splitIntoFitGroups,
  splitSentence,
} from './quiz';

const createQuestion = (id: string, texts: string[], selectedTexts: string[] = []) => ({
  id,
  title: id,
  text: `Which ${id}?`,
  can_skip: true,
  answers: texts.map((text, at) => ({ id: `${id}-${at}`, text, selected: selectedTexts.includes(text) })),
});

const createQuiz = (...questions: Quiz['questions']): Quiz => ({
  title: '',
  unanswered_count: questions.length,
  questions,
});

const getSentEvents = (event: string) =>
  stage
    .calls('analytics', 'track')
    .map(({ args }) => args as [string, Record<string, unknown>])
    .filter(([name]) => name === event)
    .map(([, properties]) => properties);

test('analytics events contain questions and answers', () => {
  const fit = createQuestion('Fit', ['Slim', 'Straight', 'Wide'], ['Slim', 'Straight']);
  const quiz = createQuiz(fit, createQuestion('Colour', ['Red']), createQuestion('Wash', ['Blue'], ['Blue']));
  expect(getQuizQuestions(quiz)).toBe('Fit;Colour;Wash;');
  expect(getQuizAnswers(quiz)).toBe('Slim,Straight,;;Blue,;');
  expect([getQuizQuestions(), getQuizAnswers()]).toEqual(['', '']);
  expect(quiz.questions.map(getCurrentQuestionAnswers)).toEqual(['Slim,Straight,', ',', 'Blue,']);
});

test('the answers to "shopping" and "denimfit" are split for their layouts', () => {
  expect(splitSentence('New first! Show me more. Now')).toEqual(['New first!', ' Show me more. Now']);
  expect(splitSentence('No end')).toEqual(['No end', '']);
  const groups = splitIntoFitGroups(
    createQuestion('denimfit', ['MEN Slim', 'MEN Wide leg', 'MEN Loose', 'WOMEN Slim', 'Curvy']),
  );
  expect(groups.map(({ title, rows }) => [title, rows.map(({ label }) => label)])).toEqual([
    ['MEN', ['Slim', 'Wide leg', 'Loose']],
    ['', ['Slim', 'Curvy']],
  ]);
});

test('a member who refuses notifications and location is saved as onboarded, and reads how to turn on notifications later', async () => {
  const saveUser = jest.fn();
  const hasClosed = jest.spyOn(navigation, 'dismissModal');
  await renderScreen(
    'NotificationOnboardingScreen',
    {},
    {
      state: { user: { data: { customerId: 'C1', uid: 'sam@example.com', userEmailSettingsOptIn: false } } },
      replies: { user: { saveUser } },
      platform: {
        permissions: { check: 'denied', request: 'denied' },
        geofencing: { permission: 'DENIED', requestPermission: 'DENIED' },
      },
    },
  );
  await fireEvent.press(await screen.findByTestId('SetPreferencesScreen.AllowNotificationsCTA.ID'));
  await screen.findByText(/turn on push notifications/);
  await fireEvent.press(await screen.findByTestId('SetPreferencesScreen.AllowLocationAccessCTA.ID'));
  await waitFor(() => expect(hasClosed).toHaveBeenCalled());

  expect(await keyValueStore.getMany(['push_permission', 'location_permission'])).toEqual([
    ['push_permission', 'false'],
    ['location_permission', 'false'],
  ]);
  expect(saveUser).toHaveBeenCalledWith(expect.objectContaining({ customerId: 'C1', onBoarded: true, optIn: false }));
  expect(getSentEvents('Preference Quiz Close')).toMatchObject([
    { quiz_answers: 'allow location access:NOT NOW;allow notifications:NOT NOW' },
  ]);
});

test.each([
  ['NotificationOnboardingScreen', 'AllowNotificationsCTA', 'push_permission', permissions, 'request'],
  ['LocationOnboardingScreen', 'AllowLocationAccessCTA', 'location_permission', geofencing, 'requestPermission'],
] as const)(
  '%s: if a locked phone has closed the permission dialog, the next press on the button opens it again',
  async (name, button, key, api, ask) => {
    await keyValueStore.clear();
    const request = jest.spyOn(api as typeof geofencing, ask as 'requestPermission');
    request.mockImplementationOnce(() => new Promise(() => {}));
    const platform = {
      permissions: { check: 'denied', request: 'denied' },
      geofencing: { permission: 'DENIED', requestPermission: 'DENIED' },
    };
    await renderScreen(name, {}, { platform });
    const press = async () => fireEvent.press(await screen.findByTestId(`SetPreferencesScreen.${button}.ID`));
    await press();
    // The button ignores a second press right after the first, so the test waits.
    await act(() => new Promise<void>((resolve) => setTimeout(resolve, 600)));
    await press();
    await waitFor(async () => expect(await keyValueStore.getMany([key])).toEqual([[key, 'false']]));
    request.mockRestore();
  },
);

describe('the quiz', () => {
  const onFinish = jest.fn();
  const updateOnboarding = jest.fn(async () => ({}));
  const stored = createQuiz(createQuestion('fit', ['Slim', 'Wide']), createQuestion('wash', ['Blue']));
  const open = (customerId?: string) =>
    renderScreen(
      'OnboardingQuizScreen',
      { onFinish },
      {
        state: { user: { data: { customerId } }, onboarding: { data: { onboardingQuiz: stored } } },
        replies: {
          onboarding: {
            updateOnboarding,
            fetchOnboarding: {
              ...stored,
              questions: [createQuestion('fit', ['Slim', 'Wide'], ['Wide']), stored.questions[1]],
            },
          } as never,
        },
      },
    );
  const answer = (at: number) => screen.getByTestId(`OnboardingLaunchQuiz.Answers.${at}.ID`);
  const next = () => fireEvent.press(screen.getByTestId('OnboardingLaunchQuiz.NextCTA.ID'));
  beforeEach(() => {
    updateOnboarding.mockClear();
    onFinish.mockClear();
  });

  test('changed answers are saved before the next question, and the last question closes the quiz', async () => {
    await open('C1');
    await fireEvent.press(await screen.findByTestId('OnboardingLaunchQuiz.Answers.1.ID'));
    expect(answer(1)).toBeChecked();
    await next();
    await screen.findByText('Which wash?');
    expect(updateOnboarding).toHaveBeenCalledWith(
      [
        { id: 'fit', answers: [{ id: 'fit-1' }] },
        { id: 'wash', answers: [] },
      ],
      'C1',
    );
    expect(getSentEvents('Preference Quiz Interaction')).toMatchObject([{ step: 0, quiz_response: 'Wide,' }]);

    await fireEvent.press(screen.getByTestId('OnboardingLaunchQuiz.NoPreferenceCTA.ID'));
    await waitFor(() => expect(onFinish).toHaveBeenCalledTimes(1));
    expect(updateOnboarding).toHaveBeenCalledTimes(1);
  });

  test('works without a customer id, and the phone’s back button returns to the previous question', async () => {
    await open();
    await fireEvent.press(await screen.findByTestId('OnboardingLaunchQuiz.Answers.0.ID'));
    await next();
    await screen.findByText('Which wash?');
    await act(async () => {
      backKey.press();
    });
    await screen.findByText('Which fit?');
    expect(answer(0)).toBeChecked();
    expect(onFinish).not.toHaveBeenCalled();
  });

  test('answers that could not be saved are sent again after the next question', async () => {
    updateOnboarding.mockRejectedValueOnce(new Error('No connection'));
    await open('C1');
    await fireEvent.press(await screen.findByTestId('OnboardingLaunchQuiz.Answers.1.ID'));
    await next();
    await screen.findByText('Which wash?');
    // The button ignores a second press right after the first, so the test waits.
    await act(() => new Promise<void>((resolve) => setTimeout(resolve, 600)));
    await next();
    expect(updateOnboarding).toHaveBeenCalledTimes(2);
  });

  test('an answer is also saved if the member goes back with the phone’s back button first', async () => {
    await open('C1');
    await fireEvent.press(await screen.findByTestId('OnboardingLaunchQuiz.NoPreferenceCTA.ID'));
    await screen.findByText('Which wash?');
    await fireEvent.press(answer(0));
    await act(async () => {
      backKey.press();
    });
    await screen.findByText('Which fit?');
    await next();
    expect(updateOnboarding).toHaveBeenCalledWith(
      expect.arrayContaining([{ id: 'wash', answers: [{ id: 'wash-0' }] }]),
      'C1',
    );
  });

  test('if the questions cannot be loaded, the quiz offers a retry', async () => {
    let isAway = true;
    await renderScreen(
      'OnboardingQuizScreen',
      { onFinish },
      {
        state: { user: { data: { customerId: 'C1' } } },
        replies: { onboarding: { fetchOnboarding: () => (isAway ? new Error('away') : stored) } as never },
      },
    );
    const retry = await screen.findByRole('button', { name: 'try again' });
    await fireEvent.press(retry);
    expect(await screen.findByRole('button', { name: 'try again' })).toBeTruthy();
    isAway = false;
    await fireEvent.press(screen.getByRole('button', { name: 'try again' }));
    expect(await screen.findByText('Which fit?')).toBeTruthy();
  });

  test('if the quiz is closed at the first question, the analytics event contains that step', async () => {
    await open('C1');
    await screen.findByText('Which fit?');
    const before = getSentEvents('Preference Quiz Close').length;
    await act(async () => {
      backKey.press();
    });
    await waitFor(() => expect(onFinish).toHaveBeenCalledTimes(1));
    expect(getSentEvents('Preference Quiz Close').slice(before)).toMatchObject([{ step: 1 }]);
  });

  test('can be closed without any questions, and calls `onFinish`', async () => {
    await renderScreen('OnboardingQuizScreen', { onFinish });
    await fireEvent.press(await screen.findByTestId('NavigationBar.CloseButton.ID'));
    await waitFor(() => expect(onFinish).toHaveBeenCalledTimes(1));
  });

  test('a save that ends late neither changes the current question nor removes its answers', async () => {
    let finishSaving = () => {};
    updateOnboarding.mockImplementationOnce(
      () =>
        new Promise((resolve) => {
          finishSaving = () => resolve({});
        }),
    );
    const three = createQuiz(...stored.questions, createQuestion('colour', ['Red']));
    await renderScreen(
      'OnboardingQuizScreen',
      {},
      {
        state: { user: { data: { customerId: 'C1' } }, onboarding: { data: { onboardingQuiz: three } } },
        replies: { onboarding: { updateOnboarding, fetchOnboarding: three } as never },
      },
    );
    const skip = () => fireEvent.press(screen.getByTestId('OnboardingLaunchQuiz.NoPreferenceCTA.ID'));
    await fireEvent.press(await screen.findByTestId('OnboardingLaunchQuiz.Answers.1.ID'));
    await next();
    await skip();
    await screen.findByText('Which wash?');
    // The button ignores a second press right after the first, so the test waits.
    await act(() => new Promise<void>((resolve) => setTimeout(resolve, 600)));
    await skip();
    await screen.findByText('Which colour?');
    await fireEvent.press(answer(0));
    await act(async () => finishSaving());
    expect(screen.getByText('Which colour?')).toBeTruthy();
    expect(answer(0)).toBeChecked();
  });
});
