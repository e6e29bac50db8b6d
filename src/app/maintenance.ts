import { ignore } from '@/core/ignore';
import { interruptWhenAllowed } from '@/core/interruptions';
import { NavigationService, navShowModal } from '@/core/navigation';
import { versionUtils } from '@/core/versions';
import { vellsDataSource } from '@/data';
import { appState } from '@/platform/device';
import type { Maintenance } from '@/records/content';

const checkInterval = 300_000;
let nextCheckTimer: ReturnType<typeof setTimeout> | undefined;

/** Converts the maintenance record of the CMS to the field names that the upgrade screen expects. */
const toUpgradeSlotData = ({ configuration, user_message }: Maintenance) => ({
  forcedVersion: configuration.forced_version,
  softUpgradeVersion: configuration.soft_upgrade_version,
  Title: user_message.headline_text,
  'Text-1': user_message.copy,
  'Text-2': '',
});
export type UpgradeSlotData = ReturnType<typeof toUpgradeSlotData>;

/** `skipped`: the app is in the background. `unknown`: the request failed, or its answer contains no versions. */
type CheckResult = 'upgrade' | 'nothing' | 'skipped' | 'unknown';

// An optional upgrade is offered only once, a required one at every check.
let wasUpgradeOffered = false;
let isForcedToUpgrade = false;

/**
 * True once the upgrade screen has opened because this version is too old to be used. From then on, the app follows no
 * links.
 */
export const isUpgradeRequired = () => isForcedToUpgrade;

/**
 * Checks whether there is a newer version that the shopper may or must install. The upgrade screen then opens as soon
 * as `mayInterrupt` allows it, or at once with `force`.
 */
export async function checkForMaintenance(force = false): Promise<CheckResult> {
  if (appState.current() !== 'active') return 'skipped';
  try {
    const [record] = (await vellsDataSource.cms.fetchMaintenance()).entries;
    const { deviceVersion, lessThan } = versionUtils;
    const upgradeSlotData = toUpgradeSlotData(record as Maintenance);
    const isOutdated = lessThan(deviceVersion, upgradeSlotData.forcedVersion);
    const isOld = lessThan(deviceVersion, upgradeSlotData.softUpgradeVersion);
    if (!force && !isOutdated && (!isOld || wasUpgradeOffered)) return 'nothing';
    wasUpgradeOffered = true;
    const passProps = { upgradeSlotData, forceUpgrade: isOutdated || force };
    const show = () => {
      isForcedToUpgrade = isOutdated;
      if (NavigationService.currentScreen !== 'UpgradeScreen')
        navShowModal({ name: 'UpgradeScreen', passProps, options: { staysOpen: isOutdated } }).catch(ignore);
    };
    if (force) show();
    else interruptWhenAllowed(show);
    return 'upgrade';
  } catch {
    return 'unknown';
  }
}

/**
 * Checks at once, and then every 5 minutes. Stops when the upgrade screen opens or a check fails, and begins again when
 * the app is next started.
 */
export async function startMaintenanceLoop(): Promise<void> {
  clearTimeout(nextCheckTimer);
  const answer = await checkForMaintenance();
  clearTimeout(nextCheckTimer);
  if (answer === 'nothing' || answer === 'skipped') nextCheckTimer = setTimeout(startMaintenanceLoop, checkInterval);
}
