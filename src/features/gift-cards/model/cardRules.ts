import { type Texts, trKeys } from '@/i18n';
import { text } from '@/platform/forms';
import { defineSchema } from '@/ui/forms';

export type CardValues = { giftCardNumber: string; giftCardPin: string };
export const emptyCard: CardValues = { giftCardNumber: '', giftCardPin: '' };

const { ENTER_VALID_GIFT_CARD_NUMBER, ENTER_VALID_GIFT_CARD_PIN } = trKeys.Error;

const digits = (length: number, message: string) =>
  text()
    .required(message)
    .matches(new RegExp(`^\\d{${length}}$`), message);

/** The number and the PIN have as many digits as on the printed card. */
export const cardRules = (tr: Texts) =>
  defineSchema({
    giftCardNumber: digits(21, tr.string(ENTER_VALID_GIFT_CARD_NUMBER)),
    giftCardPin: digits(4, tr.string(ENTER_VALID_GIFT_CARD_PIN)),
  });
