import { fireEvent, screen } from '@testing-library/react-native';
import { renderScreen } from '@/app/testing';

test('a photo that cannot be loaded from the cloud opens the error popup', async () => {
  const pickOne = () => Promise.reject(new Error('ERR_FAILED_TO_READ_IMAGE'));
  await renderScreen('WriteReviewScreen', { entry: { skuCode: '100000001' } }, { platform: { photos: { pickOne } } });
  await fireEvent.press(screen.getByTestId('ReviewScreen.AddPhotoButton.ID'));
  expect(await screen.findByText('CONTINUE')).toBeTruthy();
});
