import { analytics, crash, replay } from '@/platform/analytics';
import { stage } from '@/platform/stage';

test('the anonymous id stays the same until the reset', async () => {
  const client = analytics.create({ writeKey: '', trackAppLifecycleEvents: true, trackDeepLinks: true, debug: false });
  const { anonymousId } = client.userInfo.get();
  await client.identify('member');
  expect(client.userInfo.get().anonymousId).toBe(anonymousId);
  await client.reset();
  expect(client.userInfo.get().anonymousId).not.toBe(anonymousId);
});

test('the session replay ignores everything before its start', () => {
  replay.event('Login', {});
  replay.start({ reportUrl: '', appId: '', isHybridMode: true, isInternalPolicy: false });
  replay.startScreen('Bag');
  expect(stage.calls('replay').map(({ op }) => op)).toEqual(['start', 'startScreen']);
});

test('secrets in crash reports are masked', () => {
  crash.record(Object.assign(new Error('GET /login?password=abc failed'), { token: 'abc' }));
  expect(stage.calls('crash', 'record')[0]?.args[0]).toMatchObject({ message: 'GET /login?password=*** failed' });
  expect(stage.calls('crash', 'record')[0]?.args[0]).toMatchObject({ token: '***' });
});
