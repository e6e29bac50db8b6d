import { appStorage } from '@/core/storage';
import { enterEnvironment } from '@/env/testing';
import { navigation } from '@/platform/navigation';
import { stage } from '@/platform/stage';
import { kv } from '@/platform/storage';
import { checkOnboardingStatus } from './onboarding';

type Case = { environment?: string; os?: string; isGated?: boolean; hasAnswered?: boolean; onBoarded: boolean };

test.each<[what: string, given: Case, shown: string[]]>([
  ['a new member', { onBoarded: false }, ['WelcomeOnboardingScreen']],
  ['an onboarded one who never said whether he may be tracked', { onBoarded: true }, ['AppTrackingTransparencyScreen']],
  ['the same where nobody is asked that', { onBoarded: true, os: 'android' }, []],
  ['one who has said it', { onBoarded: true, hasAnswered: true }, []],
  ['a new one where the answers to the phone count', { onBoarded: false, isGated: true }, []],
  [
    'a new one in India, where they never do',
    { onBoarded: false, isGated: true, environment: 'merak_local' },
    ['WelcomeOnboardingScreen'],
  ],
])('what is put in front of %s', async (_what, given, shown) => {
  const { environment = 'vka_local', os = 'ios', isGated = false, hasAnswered = false, onBoarded } = given;
  enterEnvironment(environment);
  stage.emit('device', 'change', { os, osVersion: '17.0' });
  await kv.clear();
  if (isGated) await appStorage.gatedCheckout.setShouldPersistGatedCheckout(true);
  if (hasAnswered) await appStorage.appTrackingTransparency.setAppTrackingTransparency(false);
  const showModal = jest.spyOn(navigation, 'showModal').mockReset().mockRejectedValue(new Error('not shown here'));
  await checkOnboardingStatus({ onBoarded });
  const names = showModal.mock.calls.map(
    ([layout]) => ('stack' in layout ? layout.stack.children[0] : layout)?.component.name,
  );
  expect(names).toEqual(shown);
});
