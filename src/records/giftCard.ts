export type GiftCardBalance = { giftCardBalance: number; currencyIso: string };
