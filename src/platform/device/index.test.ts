import { afterInteractions, appState, beginInteraction, device, isThisMachine } from '@/platform/device';
import { stage } from '@/platform/stage';
import { forwardStatusChanges } from './core';
import { toPhoneUrl } from './phoneUrls';

afterEach(() => stage.reset());

test('a return to the app is reported as "background", then "active", even if the phone reports "inactive" between them', () => {
  const statuses: string[] = [];
  const turn = forwardStatusChanges('active', (status) => statuses.push(status));
  for (const status of ['inactive', 'background', 'inactive', 'active', 'active'] as const) turn(status);
  expect(statuses).toEqual(['inactive', 'background', 'active']);
});

test('the stage can change the simulated phone and send the app to the background', () => {
  expect(device.os).toBe('ios');
  stage.emit('device', 'change', { os: 'android', locale: 'fr-CA' });
  expect(device.os).toBe('android');
  expect(device.locales()).toEqual([{ languageCode: 'fr', countryCode: 'CA', languageTag: 'fr-CA' }]);
  expect(device.country()).toBe('CA');

  const statuses: string[] = [];
  const sub = appState.onChange((status) => statuses.push(status));
  stage.emit('device', 'appState', 'background');
  expect(appState.current()).toBe('background');
  stage.emit('device', 'appState', 'active');
  sub.remove();
  stage.emit('device', 'appState', 'background');
  expect(statuses).toEqual(['background', 'active']);
});

test('afterInteractions waits until every transition has ended', async () => {
  const [endFirst, endSecond] = [beginInteraction(), beginInteraction()];
  let hasEnded = false;
  const rest = afterInteractions().then(() => {
    hasEnded = true;
  });
  endFirst();
  endFirst();
  await new Promise((resolve) => setTimeout(resolve, 5));
  expect(hasEnded).toBe(false);
  endSecond();
  await rest;
});

test.each([
  ['localhost:8081', true],
  ['shop.localhost', true],
  ['127.0.0.1', true],
  ['localhost.example.com', false],
  ['example.com', false],
])('whether the host %s is this machine', (host, expected) => {
  expect(isThisMachine(host)).toBe(expected);
});

test.each([
  ['http://pictures.example/shirt.jpg', 'https://pictures.example/shirt.jpg'],
  ['//pictures.example:8080', 'https://pictures.example:8080'],
  ['http://shop.localhost:4010/shirt.jpg', 'http://shop.localhost:4010/shirt.jpg'],
  ['http://localhost.example/', 'https://localhost.example/'],
  ['file:///photos/http://a', 'file:///photos/http://a'],
])('phones load %s as %s', (written, loaded) => expect(toPhoneUrl(written)).toBe(loaded));
