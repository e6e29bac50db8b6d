import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { renderScreen } from '@/app/testing';
import { reviewDraft } from '@/core/storage';

test('who comes back after the phone has ended the app goes on with his review', async () => {
  const [code, review] = ['100000002', 'I have worn these for two months now'];
  await reviewDraft.set({ code, values: { review } });
  await renderScreen('WriteReviewScreen', { entry: { skuCode: code } });
  const longer = `${review}, and like them more each day.`;
  await fireEvent.changeText(await screen.findByDisplayValue(review), longer);
  await waitFor(async () => expect(await reviewDraft.get()).toMatchObject({ code, values: { review: longer } }));
});
