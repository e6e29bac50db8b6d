import { fireEvent, render, screen } from '@testing-library/react-native';
import { backKey } from '@/platform/events';
import { Modal } from './Modal';
import { Text } from './Text';

test('the gestures of an iPhone that go back close an open modal, and leave a closed one alone', async () => {
  const close = jest.fn();
  const modal = (visible: boolean) => (
    <Modal visible={visible} onRequestClose={close}>
      <Text>Why?</Text>
    </Modal>
  );
  const view = await render(modal(true));
  expect(backKey.press()).toBe(true);
  await fireEvent(screen.getByText('Why?'), 'accessibilityEscape');
  expect(close).toHaveBeenCalledTimes(2);
  await view.rerender(modal(false));
  expect(backKey.press()).toBe(false);
});
