import { appGateIsCheckout } from '@/core/featureFlags';
import { ignore } from '@/core/ignore';
import { checkPermissionStatus, showOnboarding } from '@/core/permissions';
import { appStorage } from '@/core/storage';
import { isAppTrackingTransparencyAvailable } from '@/core/versions';
import { isMerak } from '@/env';
import type { User } from '@/records/user';

const isShopOpenToGuests = async () =>
  !isMerak && (appGateIsCheckout() || (await appStorage.gatedCheckout.getShouldPersistGatedCheckout()));

const isTrackingConsentMissing = async () =>
  isAppTrackingTransparencyAvailable() && !(await appStorage.appTrackingTransparency.isAppTrackingTransparencySet());

/**
 * Opens the onboarding screen that the member has not finished. If the shop is open to guests, `onBoarded` is ignored:
 * any unanswered consent question opens the whole series again from its first screen.
 */
export async function checkOnboardingStatus({ onBoarded }: Partial<User>): Promise<void> {
  if (await isShopOpenToGuests()) checkPermissionStatus().catch(ignore);
  else if (!onBoarded) showOnboarding('WelcomeOnboardingScreen');
  else if (await isTrackingConsentMissing()) showOnboarding('AppTrackingTransparencyScreen');
}
