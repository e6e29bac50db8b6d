import { fireEvent, screen } from '@testing-library/react-native';
import { renderScreen } from '@/app/testing';
import { createAndLogVellsError } from '@/core/errors';
import { bazaarvoice } from '@/data/reviews';
import { automation } from '@/ui/automation';

const testIds = automation.id.ReviewScreen;
const text = 'They have kept their colour, but one of the seams has come open by now.';
const lostAnswerError = createAndLogVellsError({ devNote: 'No answer', errorType: 'NetworkError' });
const emptyReply = { review: undefined, submissionId: '', hoursToPost: 72 };
const successReply = { ...emptyReply, hasErrors: false, errors: [] };

/** Waits until the button reacts again, because two presses within half a second count as one. */
const waitForDebounce = () => new Promise((resolve) => setTimeout(resolve, 510));

async function fillInForm() {
  const pickOne = async () => ({ uri: 'file:///worn.jpg' });
  await renderScreen('WriteReviewScreen', { entry: { skuCode: '100000003' } }, { platform: { photos: { pickOne } } });
  await fireEvent.press(screen.getByLabelText('4 stars'));
  await fireEvent.changeText(screen.getByTestId(testIds.ReviewTitleInput), 'A year later');
  await fireEvent.changeText(screen.getByTestId(testIds.ReviewTextContainer), text);
  await fireEvent.press(screen.getByTestId(testIds.AddPhotoButton));
  await fireEvent.changeText(screen.getByTestId(testIds.NameInput), 'ada');
  await fireEvent.changeText(screen.getByTestId(testIds.EmailInput), 'ada@example.com');
  await fireEvent.press(screen.getByTestId(testIds.SubmitButtonCheckbox));
}

const submitReview = () => fireEvent.press(screen.getByTestId(testIds.SubmitReviewButton));

async function closeErrorPopup(failure: string) {
  expect(await screen.findAllByText(failure)).not.toHaveLength(0);
  await fireEvent.press(await screen.findByText('CONTINUE'));
  await waitForDebounce();
}

test('a review that is refused as a duplicate only counts as posted if the answer to the previous attempt was lost', async () => {
  const refusal = 'You have reviewed this product already.';
  const errors = [{ message: refusal, code: 'ERROR_DUPLICATE_SUBMISSION' }];
  const refused = { ...emptyReply, hasErrors: true, errors };
  jest.spyOn(bazaarvoice, 'uploadPhoto').mockResolvedValue('https://photos.example/1');
  jest
    .spyOn(bazaarvoice, 'writeReview')
    .mockResolvedValue(refused)
    .mockResolvedValueOnce(refused)
    .mockRejectedValueOnce(lostAnswerError);
  await fillInForm();
  for (const message of [refusal, lostAnswerError.uiMessage]) {
    await submitReview();
    await closeErrorPopup(message);
    expect(screen.getByDisplayValue(text)).toBeTruthy();
  }
  await submitReview();
  // A tap closes the toast.
  await fireEvent.press(await screen.findByText('Review posted'));
});

test('a review is sent without refused photos, but it is not sent if the answer to a photo upload was lost', async () => {
  jest
    .spyOn(bazaarvoice, 'uploadPhoto')
    .mockRejectedValueOnce(lostAnswerError)
    .mockRejectedValueOnce(createAndLogVellsError({ devNote: 'Too large' }));
  const writeReview = jest.spyOn(bazaarvoice, 'writeReview').mockReset().mockResolvedValue(successReply);
  await fillInForm();
  await submitReview();
  await closeErrorPopup(lostAnswerError.uiMessage);
  expect(writeReview).not.toHaveBeenCalled();
  await submitReview();
  expect(await screen.findByText('Review posted. Photos not accepted: 1')).toBeTruthy();
  expect(writeReview).toHaveBeenCalledWith(expect.objectContaining({ reviewText: text, photos: [] }));
});
