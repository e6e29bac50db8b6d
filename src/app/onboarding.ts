import { appGateIsCheckout } from '@/core/featureFlags';
import { ignore } from '@/core/ignore';
import { checkPermissionStatus, showOnboarding } from '@/core/permissions';
import { appStorage } from '@/core/storage';
import { isAppTrackingTransparencyAvailable } from '@/core/versions';
import { isMerak } from '@/env';
import type { User } from '@/records/user';

const isGated = async () =>
  !isMerak && (appGateIsCheckout() || (await appStorage.gatedCheckout.getShouldPersistGatedCheckout()));

const isConsentMissing = async () =>
  isAppTrackingTransparencyAvailable() && !(await appStorage.appTrackingTransparency.isAppTrackingTransparencySet());

/** Puts the questions in front that a member has not answered yet. Where guests may shop, the phone's answers count. */
export async function checkOnboardingStatus({ onBoarded }: Partial<User>): Promise<void> {
  if (await isGated()) checkPermissionStatus().catch(ignore);
  else if (!onBoarded) showOnboarding('WelcomeOnboardingScreen');
  else if (await isConsentMissing()) showOnboarding('AppTrackingTransparencyScreen');
}
