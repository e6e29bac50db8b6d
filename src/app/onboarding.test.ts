import { fillRuntime, runtime } from '@/core/runtime';
import { appStorage } from '@/core/storage';
import { enterEnvironment } from '@/env/testing';
import { navigation } from '@/platform/navigation';
import { stage } from '@/platform/stage';
import { keyValueStore } from '@/platform/storage';
import { checkOnboardingStatus } from './onboarding';

type OnboardingCase = {
  environment?: string;
  os?: string;
  isOpenToGuests?: boolean;
  hasAnswered?: boolean;
  onBoarded: boolean;
};

const state = runtime.getState();
fillRuntime({ getState: () => ({ ...state, appGlobal: { ...state.appGlobal, isAppReady: true } }) });

test.each<[what: string, given: OnboardingCase, shown: string[]]>([
  ['a new member', { onBoarded: false }, ['WelcomeOnboardingScreen']],
  [
    'an onboarded member who has not answered the tracking question',
    { onBoarded: true },
    ['AppTrackingTransparencyScreen'],
  ],
  ['the same member on Android, which has no such question', { onBoarded: true, os: 'android' }, []],
  ['an onboarded member who has answered it', { onBoarded: true, hasAnswered: true }, []],
  [
    'an onboarded member in a shop open to guests, who has not answered the consent questions',
    { onBoarded: true, isOpenToGuests: true },
    ['WelcomeOnboardingScreen'],
  ],
  [
    'a new member in a shop open to guests, who has answered them',
    { onBoarded: false, isOpenToGuests: true, hasAnswered: true },
    [],
  ],
  [
    'the same member in India, where `onBoarded` counts',
    { onBoarded: false, isOpenToGuests: true, hasAnswered: true, environment: 'merak_local' },
    ['WelcomeOnboardingScreen'],
  ],
])('the right onboarding screen opens, if any, for %s', async (_what, conditions, expectedScreens) => {
  const { environment = 'vka_local', os = 'ios', isOpenToGuests = false, hasAnswered = false, onBoarded } = conditions;
  enterEnvironment(environment);
  stage.emit('device', 'change', { os, osVersion: '17.0' });
  await keyValueStore.clear();
  if (isOpenToGuests) await appStorage.gatedCheckout.setShouldPersistGatedCheckout(true);
  if (hasAnswered) {
    await appStorage.appTrackingTransparency.setAppTrackingTransparency(false);
    await appStorage.pushNotificationPermission.setPushPermission('false');
    await appStorage.locationPermissions.setLocationPermission('false');
  }
  const showModal = jest.spyOn(navigation, 'showModal').mockReset().mockRejectedValue(new Error('not shown here'));
  await checkOnboardingStatus({ onBoarded });
  await new Promise((resolve) => setTimeout(resolve));
  const names = showModal.mock.calls.map(
    ([layout]) => ('stack' in layout ? layout.stack.children[0] : layout)?.component.name,
  );
  expect(names).toEqual(expectedScreens);
});
