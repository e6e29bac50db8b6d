import { stage } from '@/platform/stage';
import * as overTheAir from '@/platform/updates';

const release = {
  label: 'v12',
  deploymentKey: 'key',
  downloadUrl: 'https://updates.example/v12',
  packageHash: 'abc',
  appVersion: '6.10.1',
  failedInstall: false,
  isMandatory: false,
  isPending: false,
  packageSize: 1,
};

test('a downloaded update runs after the restart, and an update that was changed on the way is refused', async () => {
  stage.emit('updates', 'present', true);
  const updates = overTheAir.updates as overTheAir.Updates;
  stage.scriptNextAnswer('updates', 'download', { ...release, packageHash: 'xyz' });
  await expect(updates.download(release)).rejects.toThrow('v12 arrived damaged or changed');

  await updates.install(await updates.download(release), 'immediate', 0);
  expect(await updates.running()).toBeNull();
  expect(await updates.pending()).toMatchObject({ label: 'v12' });
  updates.restart();
  expect(await updates.running()).toMatchObject({ label: 'v12' });

  stage.emit('updates', 'present', false);
  expect(overTheAir.updates).toBeUndefined();
});
