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

test.each<[what: string, given: OnboardingCase, shown: string[]]>([
  ['a new member', { onBoarded: false }, ['WelcomeOnboardingScreen']],
  [
    'an onboarded member who has not answered the tracking question',
    { onBoarded: true },
    ['AppTrackingTransparencyScreen'],
  ],
  ['the same member on Android, which has no such question', { onBoarded: true, os: 'android' }, []],
  ['an onboarded member who has answered it', { onBoarded: true, hasAnswered: true }, []],
  ['a new member in a shop open to guests', { onBoarded: false, isOpenToGuests: true }, []],
  [
    'a new member in India, where this makes no difference',
    { onBoarded: false, isOpenToGuests: true, environment: 'merak_local' },
    ['WelcomeOnboardingScreen'],
  ],
])('the right onboarding screen opens, if any, for %s', async (_what, given, shown) => {
  const { environment = 'vka_local', os = 'ios', isOpenToGuests = false, hasAnswered = false, onBoarded } = given;
  enterEnvironment(environment);
  stage.emit('device', 'change', { os, osVersion: '17.0' });
  await keyValueStore.clear();
  if (isOpenToGuests) await appStorage.gatedCheckout.setShouldPersistGatedCheckout(true);
  if (hasAnswered) await appStorage.appTrackingTransparency.setAppTrackingTransparency(false);
  const showModal = jest.spyOn(navigation, 'showModal').mockReset().mockRejectedValue(new Error('not shown here'));
  await checkOnboardingStatus({ onBoarded });
  const names = showModal.mock.calls.map(
    ([layout]) => ('stack' in layout ? layout.stack.children[0] : layout)?.component.name,
  );
  expect(names).toEqual(shown);
});
