import { type Texts, trKeys } from '@/i18n';
import { textRules } from '@/platform/forms';
import { defineSchema } from '@/ui/forms';

export type GiftCardValues = { giftCardNumber: string; giftCardPin: string };
export const emptyGiftCard: GiftCardValues = { giftCardNumber: '', giftCardPin: '' };

const { ENTER_VALID_GIFT_CARD_NUMBER, ENTER_VALID_GIFT_CARD_PIN } = trKeys.Error;

const createDigitRule = (length: number, message: string) =>
  textRules()
    .required(message)
    .matches(new RegExp(`^\\d{${length}}$`), message);

/** The number and the PIN have as many digits as on the printed card. */
export const giftCardRules = (tr: Texts) =>
  defineSchema({
    giftCardNumber: createDigitRule(21, tr.string(ENTER_VALID_GIFT_CARD_NUMBER)),
    giftCardPin: createDigitRule(4, tr.string(ENTER_VALID_GIFT_CARD_PIN)),
  });
