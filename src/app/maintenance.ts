import { ignore } from '@/core/ignore';
import { interruptWhenAllowed } from '@/core/interruptions';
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

/** `skipped`: the app is in the background. `unknown`: the read failed, or its answer names no versions. */
type Answer = 'upgrade' | 'nothing' | 'skipped' | 'unknown';

// Who may upgrade is invited once; who must is told each time.
let wasInvited = false;
let mustUpgrade = false;

/** The app is of no use any more until it is new: nothing leads past the screen that says so. */
export const isTooOld = () => mustUpgrade;

/** Asks whether this version may still be used. If not, the upgrade screen comes as soon as it disturbs nothing. */
export async function checkForMaintenance(force = false): Promise<Answer> {
  if (appState.current() !== 'active') return 'skipped';
  try {
    const [record] = (await vellsDataSource.cms.fetchMaintenance()).entries;
    const { deviceVersion, lessThan } = versionUtils;
    const upgradeSlotData = slotDataOf(record as Maintenance);
    const isOutdated = lessThan(deviceVersion, upgradeSlotData.forcedVersion);
    const isOld = lessThan(deviceVersion, upgradeSlotData.softUpgradeVersion);
    if (!force && !isOutdated && (!isOld || wasInvited)) return 'nothing';
    wasInvited = true;
    const passProps = { upgradeSlotData, forceUpgrade: isOutdated || force };
    const show = () => {
      mustUpgrade = isOutdated;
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

/** Checks at once and then every few minutes. Ends with the upgrade screen or a failed check, until the next start. */
export async function startMaintenanceLoop(): Promise<void> {
  clearTimeout(nextCheck);
  const answer = await checkForMaintenance();
  clearTimeout(nextCheck);
  if (answer === 'nothing' || answer === 'skipped') nextCheck = setTimeout(startMaintenanceLoop, checkEvery);
}
