import type { BaseStore } from '@/records/baseStore';

type Total = { value?: number };
type GroupTotal = { value?: number; product_total?: number };

/** Some bags have their total only in the delivery group. If the discounts cover it, nothing is left to pay. */
export function getCartTotalPrice(totalPriceWithTax?: Total, groupTotal?: GroupTotal, discounts?: Total) {
  const inGroup = groupTotal?.product_total ?? 0;
  return totalPriceWithTax?.value || (inGroup > (discounts?.value ?? 0) ? inGroup : 0);
}

/** In cents, as payment requests want it: 12.5 gives "1250". */
export const formatCartTotal = (amount?: number) => amount?.toFixed(2).replace('.', '') ?? '';

type SitePreferences = BaseStore['sitePreferencesforAMAmarket'];

/** True when the order costs too much for cash on delivery. */
export function isValidForCOD(
  totalPriceWithTax?: Total,
  deliveryOrderGroups?: { totalPriceWithTax?: GroupTotal }[],
  preferences?: Partial<NonNullable<SitePreferences>>,
) {
  const total = totalPriceWithTax?.value || deliveryOrderGroups?.[0]?.totalPriceWithTax?.value || 0;
  return total > (preferences?.c_codEnableAmount ?? 0);
}
