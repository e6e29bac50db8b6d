import type { BaseStore } from '@/records/baseStore';

/** Returns the amount that earns ten coins: "euro", or "25 czech koruna" because a single crown is worth too little. */
export const getAmountForTenCoins = ({ isocode, name = 'euro' }: Partial<BaseStore['defaultCurrency']> = {}) =>
  `${isocode === 'CZK' ? '25 ' : ''}${name.toLowerCase()}`;
