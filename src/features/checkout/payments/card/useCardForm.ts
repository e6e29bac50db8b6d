import { createAndLogVellsError } from '@/core/errors';
import { edition } from '@/env';
import { trKeys, useTr } from '@/i18n';
import { useForm } from '@/ui/forms';
import { ToastNotification } from '@/ui/toast';
import { checkoutEdition } from '../../editions';
import type { Checkout } from '../../model/checkout';
import type { CheckoutPage } from '../../page/types';
import { billingAddressOf, billingSchema, firstBilling, isParcel } from '../billing/values';
import type { EnteredCard, Secret } from '../types';
import { billingFields, type CardValues, cardFields, readExpiration } from './fields';
import { offerToKeep } from './saveBillingAddress';

const fieldsFor = ({ shop }: Checkout) =>
  edition().showCardBillingAddress ? billingFields(shop.country?.isocode) : [];

const emptied = { cardNumber: '', cvNumber: '', expiration: '', cardHolderName: '' };

const firstValues = (checkout: Checkout): CardValues => ({
  ...firstBilling(checkout, checkout.newCCInfo?.billingAddress),
  ...emptied,
  saveCard: checkout.shop.saveCreditCardByDefault ?? false,
  defaultPayment: checkout.savedCards.length === 0,
});

const cardOf = (values: CardValues, checkout: Checkout): EnteredCard => ({
  number: values.cardNumber.replace(/\s/g, ''),
  ...readExpiration(values.expiration),
  cvNumber: values.cvNumber,
  holder: values.cardHolderName,
  isSaved: values.saveCard,
  isDefault: values.defaultPayment,
  billingAddress: billingAddressOf(values, checkout),
});

async function enter(values: CardValues, page: CheckoutPage): Promise<Secret | undefined> {
  const { checkout, tools } = page;
  const card = cardOf(values, checkout);
  if (fieldsFor(checkout).length > 0 && isParcel(checkout) && !values.billingSameAsShipping)
    await offerToKeep({ ...card.billingAddress, phone: values.phone }, page);
  return checkoutEdition().payments.enterCard?.(tools, card);
}

/** `onRefused`: the card has to be typed in again. */
export function useCardForm(page: CheckoutPage, onRefused: () => void) {
  const tr = useTr();
  const billing = fieldsFor(page.checkout);
  const formik = useForm<CardValues>({
    initialValues: firstValues(page.checkout),
    validationSchema: () => billingSchema(tr, billing, cardFields),
    async onSubmit(values, form) {
      form.setStatus(undefined);
      const outcome = await enter(values, page).then((secret) => ({ secret }), createAndLogVellsError);
      if ('uiMessage' in outcome) {
        form.resetForm({ values: { ...values, ...emptied }, status: outcome });
        onRefused();
        return;
      }
      if (outcome.secret) return page.order(outcome.secret);
      ToastNotification(tr.string(trKeys.Checkout.PAYMENT_INFO_SAVED));
      page.goTo({ step: 'overview' });
    },
  });
  return { formik, billing };
}
