import type { normaliseGCExtraInfoToFormValue } from '@/commerce/gifts';
import { type Texts, trKeys } from '@/i18n';
import { textRules } from '@/platform/forms';
import type { EGiftCardDetails } from '@/records/cart';
import { defineSchema, regexSchemaPresets } from '@/ui/forms';

/** The message, the sender and the recipient of an e-gift card, as values of the form. */
export type EGiftCardValues = ReturnType<typeof normaliseGCExtraInfoToFormValue>;

export const emptyGreeting: EGiftCardValues = {
  from: '',
  to: '',
  giftMessage: '',
  recipientEmail: '',
  recipientEmailConfirm: '',
};

export const toEGiftCardDetails = ({ from, to, giftMessage, recipientEmail }: EGiftCardValues): EGiftCardDetails => ({
  fromName: from,
  toName: to,
  message: giftMessage,
  recipientEmail,
});

const { GIFT_CARD } = trKeys;

export function greetingRules(tr: Texts) {
  const { email } = regexSchemaPresets(tr);
  const unsure = tr.string(GIFT_CARD.GIFT_CARD_ENTER_VALID_CONFIRM_EMAIL);
  return defineSchema({
    to: textRules().required(tr.string(GIFT_CARD.GIFT_CARD_ENTER_VALID_RECIPIENT)),
    from: textRules().required(tr.string(GIFT_CARD.GIFT_CARD_ENTER_VALID_SENDER)),
    recipientEmail: email.required(tr.string(GIFT_CARD.GIFT_CARD_ENTER_VALID_EMAIL)),
    recipientEmailConfirm: textRules()
      .required(unsure)
      .when('recipientEmail', (first, rules) => rules.test('same', unsure, (again) => !first || again === first)),
  });
}
