import { placeholdersFor } from './notBuilt';
import { overlays, screens } from './screens';

test.each(Object.entries(screens))('%s loads a component of its own', (_name, load) => {
  expect(['function', 'object']).toContain(typeof load());
});

test('every screen has a known name, and the toast stands apart', () => {
  const known = Object.keys(placeholdersFor({}));
  expect(Object.keys(screens).filter((name) => !known.includes(name))).toEqual([]);
  expect(Object.keys(overlays)).toEqual(['ToastNotificationOverlay']);
});
