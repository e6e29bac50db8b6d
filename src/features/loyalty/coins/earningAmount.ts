import type { BaseStore } from '@/records/baseStore';

/** What earns ten coins: "euro", "25 czech koruna". A single crown is worth too little. */
export const earningAmount = ({ isocode, name = 'euro' }: Partial<BaseStore['defaultCurrency']> = {}) =>
  `${isocode === 'CZK' ? '25 ' : ''}${name.toLowerCase()}`;
