import { isConnectionFailure } from '@/core/errors';
import { NavigationService, navShowModal } from '@/core/navigation';
import { versionUtils } from '@/core/versions';
import { vellsDataSource } from '@/data';
import { appState } from '@/platform/device';
import type { Maintenance } from '@/records/content';

const checkEvery = 300_000;
let nextCheck: ReturnType<typeof setTimeout> | undefined;

/** What the upgrade screen says, under the names of its places. */
const slotDataOf = ({ configuration, user_message }: Maintenance) => ({
  forcedVersion: configuration.forced_version,
  softUpgradeVersion: configuration.soft_upgrade_version,
  Title: user_message.headline_text,
  'Text-1': user_message.copy,
  'Text-2': '',
});
export type UpgradeSlotData = ReturnType<typeof slotDataOf>;

/**
 * Asks whether this version may still be used, and puts the upgrade screen in front if not. False means that there is
 * nothing to say, or that nobody could be asked: it is worth asking again.
 */
export async function checkForMaintenance(force = false): Promise<boolean> {
  if (appState.current() !== 'active') return false;
  try {
    const [record] = (await vellsDataSource.cms.fetchMaintenance()).entries;
    const { deviceVersion, lessThan } = versionUtils;
    const upgradeSlotData = slotDataOf(record as Maintenance);
    const isOutdated = lessThan(deviceVersion, upgradeSlotData.forcedVersion);
    const isOld = lessThan(deviceVersion, upgradeSlotData.softUpgradeVersion);
    if (!isOutdated && !isOld && !force) return false;
    if (NavigationService.currentScreen !== 'UpgradeScreen')
      navShowModal({ name: 'UpgradeScreen', passProps: { upgradeSlotData, forceUpgrade: isOutdated || force } }).catch(
        console.warn,
      );
    return true;
  } catch (error) {
    return !isConnectionFailure(error);
  }
}

/** Asks at once and then every few minutes, until there is an answer. True if it has come already. */
export async function startMaintenanceLoop(): Promise<true | undefined> {
  clearTimeout(nextCheck);
  if (await checkForMaintenance()) return true;
  clearTimeout(nextCheck);
  nextCheck = setTimeout(startMaintenanceLoop, checkEvery);
}
