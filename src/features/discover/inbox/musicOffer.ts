import { trackRedeemNowCTAHidden } from '@/core/analytics/benefits';
import { VellsClient } from '@/core/client';
import { isRecord } from '@/core/isRecord';
import { createStoredData } from '@/core/storage';
import { User } from '@/core/user';
import { env } from '@/env';
import { signJws } from '@/platform/crypto';

/** The benefit whose button opens a personal link. */
export const musicBenefitName = 'applemusicbenefit2023';

type Redemption = { customerId: string; redeemurl: string };

const isRedemption = (entry: unknown): entry is Redemption =>
  isRecord(entry) && typeof entry.customerId === 'string' && typeof entry.redeemurl === 'string';

/** One link for each member who has used this phone. */
const storedRedemptions = createStoredData(
  'apple_music',
  (data): data is Redemption[] => Array.isArray(data) && data.every(isRedemption),
);

const tokenLifetimeInSeconds = 900;

async function requestRedemptionUrl(): Promise<string> {
  const client = VellsClient.getInstance();
  const url = client.getAppleMusicURL();
  const { secretKey, campaignId } = env.app.appleMusic ?? {};
  if (!url || !secretKey) return '';
  const now = Math.floor(Date.now() / 1000);
  const token = signJws({ iat: now, exp: now + tokenLifetimeInSeconds, sub: campaignId }, secretKey);
  const headers = client.getAppleMusicHeader(token);
  const { data } = await client.network.request({ url, method: 'GET', headers });
  return isRecord(data) && typeof data.redemption_url === 'string' ? data.redemption_url : '';
}

async function saveRedemption(redemption: Redemption) {
  const redemptions = (await storedRedemptions.get()) ?? [];
  await storedRedemptions.set([...redemptions, redemption]);
}

/**
 * Resolves to the member's personal link for the offer, or to an empty text if there is none. On this phone, a member
 * always gets the same link again.
 */
export async function getRedemptionURL(): Promise<string> {
  // Empty until the member's record is loaded. Until then, the link is not saved, because its owner is unknown.
  const customerId = User.getHybrisId();
  const redemption = customerId && (await storedRedemptions.get())?.find((entry) => entry.customerId === customerId);
  if (redemption) return redemption.redeemurl;
  try {
    const redeemurl = await requestRedemptionUrl();
    if (redeemurl && customerId) await saveRedemption({ customerId, redeemurl }).catch(() => {});
    return redeemurl;
  } catch (error) {
    console.warn('response.error', error instanceof Error ? error.message : '');
    trackRedeemNowCTAHidden();
    return '';
  }
}
