import { appGateIsCheckout } from '@/core/featureFlags';
import { navShowModal } from '@/core/navigation';
import { checkPermissionStatus } from '@/core/permissions';
import { appStorage } from '@/core/storage';
import { isAppTrackingTransparencyAvailable } from '@/core/versions';
import { isMerak } from '@/env';
import type { User } from '@/records/user';

const ignore = () => {};

const isGated = async () =>
  !isMerak && (appGateIsCheckout() || (await appStorage.gatedCheckout.getShouldPersistGatedCheckout()));

const isConsentMissing = async () =>
  isAppTrackingTransparencyAvailable() && !(await appStorage.appTrackingTransparency.isAppTrackingTransparencySet());

/** Puts the questions in front that a member has not answered yet. Where guests may shop, the phone's answers count. */
export async function checkOnboardingStatus({ onBoarded }: Partial<User>): Promise<void> {
  const show = (name: string) => void navShowModal({ name }, 'root').catch(ignore);
  if (await isGated()) checkPermissionStatus().catch(ignore);
  else if (!onBoarded) show('WelcomeOnboardingScreen');
  else if (await isConsentMissing()) show('AppTrackingTransparencyScreen');
}
