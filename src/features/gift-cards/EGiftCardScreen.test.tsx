import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { renderScreen } from '@/app/testing';
import { vellsDataSource } from '@/data';

test('a design that cannot be read leaves the chosen one, with its value', async () => {
  const designs = ['red', 'blue'].map((code) => ({ code, colorName: code, imageUrl: `https://x.localhost/${code}` }));
  const read = ({ pc_9: code }: { pc_9: string }) => {
    if (code === 'blue') throw new Error('Down');
    return { code, name: `${code} card`, variantOptions: [{ code: 'red-25', displaySizeDescription: '$25' }] };
  };
  const cart = {
    giftCardDetails: { code: 'any', name: 'Any card' },
    eGiftCardSwatches: { swatches: designs },
    eGiftCardDetailPc9: read,
  };
  await renderScreen('EGiftCardScreen', {}, { replies: { cart } as never });
  expect(await screen.findByText('RED CARD')).toBeOnTheScreen();
  await fireEvent.press(screen.getByRole('radio', { name: 'blue' }));
  await waitFor(() => expect(vellsDataSource.cart.eGiftCardDetailPc9).toHaveBeenCalledTimes(2));
  expect(screen.getByText('RED CARD')).toBeOnTheScreen();
  expect(screen.getByRole('radio', { name: 'red' })).toBeChecked();
});
