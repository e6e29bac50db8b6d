import { act, screen, waitFor } from '@testing-library/react-native';
import { renderScreen } from '@/app/testing';
import { navigation } from '@/platform/navigation';
import { stage } from '@/platform/stage';
import { keyValueStore } from '@/platform/storage';

const dismissAllSpy = jest.spyOn(navigation, 'dismissAllModals');

test('if the shopper leaves the scanner before the product is found, no screen is closed', async () => {
  await keyValueStore.set('scan_to_learn_mode', 'true');
  let find: ((product: object) => void) | undefined;
  const fetchProductByUPC = () =>
    new Promise<object>((resolve) => {
      find = resolve;
    });
  await renderScreen(
    'EnvNotReadyScreen',
    {},
    { replies: { product: { fetchProductByUPC } }, platform: { permissions: { check: 'granted' } } },
  );
  const opening = navigation.showModal({ component: { name: 'ScanToLearnScreen' } });
  await screen.findByLabelText('Code');
  await act(async () => stage.emit('camera', 'read', '0123456789012'));
  await waitFor(() => expect(find).toBeDefined());

  const scanner = await opening;
  await act(async () => {
    await navigation.dismissModal(scanner);
  });
  dismissAllSpy.mockClear();
  await act(async () => find?.({ id: '100000001', name: 'Shirt' }));
  expect(dismissAllSpy).not.toHaveBeenCalled();
});
