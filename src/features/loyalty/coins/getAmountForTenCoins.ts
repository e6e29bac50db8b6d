import type { BaseStore } from '@/records/baseStore';

/**
 * Returns the amount that earns ten coins: "euro" for one euro. A single Czech crown is worth too little, so for crowns
 * the amount is "25 czech koruna".
 */
export const getAmountForTenCoins = ({ isocode, name = 'euro' }: Partial<BaseStore['defaultCurrency']> = {}) =>
  `${isocode === 'CZK' ? '25 ' : ''}${name.toLowerCase()}`;
