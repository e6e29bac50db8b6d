import { fireEvent, screen } from '@testing-library/react-native';
import { renderScreen } from '@/app/testing';
import { createAndLogVellsError } from '@/core/errors';
import { reviewDraft } from '@/core/storage';
import { bazaarvoice } from '@/data/reviews';

const code = '100000003';
const values = {
  overallRating: 1,
  reviewTitle: 'A year later',
  review: 'They have kept their colour, but one of the seams has come open by now.',
  name: 'ada',
  email: 'ada@example.com',
  submitting: true,
};

/** The same button counts presses within half a second as one. */
const takeBreath = () => new Promise((resolve) => setTimeout(resolve, 510));

test('a second review that the service does not take is not called posted, unless the first one was this', async () => {
  const refusal = 'You have reviewed this product already.';
  const errors = [{ message: refusal, code: 'ERROR_DUPLICATE_SUBMISSION' }];
  const refused = { review: undefined, hasErrors: true, submissionId: '', hoursToPost: undefined, errors };
  const lost = createAndLogVellsError({ devNote: 'No answer', errorType: 'NetworkError' });
  jest
    .spyOn(bazaarvoice, 'writeReview')
    .mockResolvedValue(refused)
    .mockResolvedValueOnce(refused)
    .mockRejectedValueOnce(lost);
  await reviewDraft.set({ code, values });
  await renderScreen('WriteReviewScreen', { entry: { skuCode: code } });
  for (const told of [refusal, lost.uiMessage]) {
    await fireEvent.press(await screen.findByTestId('ReviewScreen.SubmitReviewButton.ID'));
    expect(await screen.findAllByText(told)).not.toHaveLength(0);
    expect(await reviewDraft.get()).toMatchObject({ values });
    await fireEvent.press(await screen.findByText('CONTINUE'));
    await takeBreath();
  }
  await fireEvent.press(screen.getByTestId('ReviewScreen.SubmitReviewButton.ID'));
  expect(await screen.findByText('Review posted')).toBeTruthy();
});
