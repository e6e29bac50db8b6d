/** An amount as the commerce back end states it: the text is ready to show, the number is for calculating. */
export type Money = { value: number; currencyIso: string; formattedValue: string };
