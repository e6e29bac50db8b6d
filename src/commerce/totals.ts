import type { BaseStore } from '@/records/baseStore';

type Total = { value?: number };
type GroupTotal = { value?: number; product_total?: number };

/**
 * Returns the amount to pay. Some bags have their total only in the delivery group; if the discounts are as high as
 * this total, nothing is left to pay.
 */
export function getCartTotalPrice(totalPriceWithTax?: Total, groupTotal?: GroupTotal, discounts?: Total) {
  const inGroup = groupTotal?.product_total ?? 0;
  return totalPriceWithTax?.value || (inGroup > (discounts?.value ?? 0) ? inGroup : 0);
}

/** Returns the amount in cents, as payment requests expect it: 12.5 gives "1250". */
export const formatCartTotal = (amount?: number) => amount?.toFixed(2).replace('.', '') ?? '';

type SitePreferences = BaseStore['sitePreferencesforAMAmarket'];

/** Despite its name, returns true if the order is too expensive for cash on delivery. */
export function isValidForCOD(
  totalPriceWithTax?: Total,
  deliveryOrderGroups?: { totalPriceWithTax?: GroupTotal }[],
  preferences?: Partial<NonNullable<SitePreferences>>,
) {
  const total = totalPriceWithTax?.value || deliveryOrderGroups?.[0]?.totalPriceWithTax?.value || 0;
  return total > (preferences?.c_codEnableAmount ?? 0);
}
