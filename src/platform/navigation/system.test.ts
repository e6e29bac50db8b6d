import { lockAsync, OrientationLock } from 'expo-screen-orientation';
import { stage } from '@/platform/stage';
import type { Screen } from './state';
import { adaptToFrontScreen } from './system';
import type { Orientation } from './types';

jest.mock('expo-screen-orientation', () => ({
  ...jest.requireActual('expo-screen-orientation/build/ScreenOrientation.types'),
  lockAsync: jest.fn(async () => {}),
}));

const show = (orientation?: Orientation[]) => adaptToFrontScreen({ options: { layout: { orientation } } } as Screen);

test('screens stay upright, also while the app starts, unless they allow both orientations', () => {
  show();
  expect(lockAsync).toHaveBeenLastCalledWith(OrientationLock.PORTRAIT_UP);
  show(['portrait']);
  expect(lockAsync).toHaveBeenCalledTimes(1);
  show(['portrait', 'landscape']);
  expect(lockAsync).toHaveBeenLastCalledWith(OrientationLock.DEFAULT);
});

test('screen readers say the title of a popup once when it opens', () => {
  const options = { modalPresentationStyle: 'overCurrentContext', topBar: { title: { text: 'Cancel Order' } } };
  const popup = { key: 7, options } as Screen;
  // A page that covers the whole screen has a header.
  const page = { key: 8, options: { ...options, layout: { componentBackgroundColor: '#FFFFFF' } } } as Screen;
  for (const front of [popup, { ...popup }, page, popup]) adaptToFrontScreen(front);
  expect(stage.calls('device', 'announce')).toMatchObject([{ args: ['Cancel Order'] }]);
});
