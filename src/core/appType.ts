import { edition } from '@/env';
import type { BaseStore as Store } from '@/records/baseStore';
import { BaseStore } from './baseStore';
import { isAppAtLeast } from './versions';

/** Whether the app offers the loyalty programme, the shop, or both. */
export const AppType = { Loyalty: 'Loyalty', Commerce: 'Commerce', Both: 'Both' } as const;
export type AppType = keyof typeof AppType;

/**
 * Returns what the app offers in the shopper's country. Do not cache the result: in some editions it depends on the
 * base store, which may change.
 */
export function getAppType(store: Partial<Store> | undefined = BaseStore.baseStore): AppType {
  if (edition().commerceSupported) return AppType.Commerce;
  const enabled = (name: string) => store?.features?.find(({ feature, enabled }) => feature === name && enabled);
  const commerceSince = enabled('app_commerce_versioned')?.versionSupported;
  if (!commerceSince || !isAppAtLeast(commerceSince)) return AppType.Loyalty;
  return enabled('app_AlldayLoyalty') ? AppType.Both : AppType.Commerce;
}

export const isLoyalty = () => getAppType() === AppType.Loyalty;
export const isCommerce = () => getAppType() === AppType.Commerce;
export const isBoth = () => getAppType() === AppType.Both;
export const isCommerceEnabled = () => !isLoyalty();
export const isLoyaltyEnabled = () => !isCommerce();
