import { lockAsync, OrientationLock } from 'expo-screen-orientation';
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
