/** An amount from the commerce back end. `formattedValue` is for display, `value` for calculations. */
export type Money = { value: number; currencyIso: string; formattedValue: string };
