import { fireEvent, render, screen } from '@testing-library/react-native';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Popover } from './Popover';

/** Simulates an iPhone's modal, which is still drawn while it fades out. */
jest.mock('./Modal', () => {
  const { View: Window } = jest.requireActual('react-native');
  return { Modal: ({ visible, ...props }: { visible: boolean }) => <Window testID={`${visible}`} {...props} /> };
});

test('a popover keeps its position while it fades out', async () => {
  const measure = (callback: (...frame: number[]) => void) => callback(100, 300, 50, 20);
  jest.spyOn(View.prototype as { measureInWindow: typeof measure }, 'measureInWindow').mockImplementation(measure);
  const question = (
    <Pressable>
      <Text>Why?</Text>
    </Pressable>
  );
  await render(
    <Popover from={question}>
      <Text>Because</Text>
    </Popover>,
  );
  await fireEvent.press(screen.getByText('Why?'));
  const place = () => StyleSheet.flatten(screen.getByText('Because').parent?.props.style);
  const open = place();
  expect(open.top).toBeGreaterThan(300);
  await fireEvent(screen.getByTestId('true'), 'requestClose');
  expect(screen.getByTestId('false')).toBeTruthy();
  expect(place()).toEqual(open);
});
