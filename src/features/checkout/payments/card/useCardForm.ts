import { useRef } from 'react';
import { digitsOnly } from '@/commerce/mask';
import { createAndLogVellsError, isAnswerLost, type VellsException } from '@/core/errors';
import { edition } from '@/env';
import { trKeys, useTr } from '@/i18n';
import { useForm } from '@/ui/forms';
import { ToastNotification } from '@/ui/toast';
import { checkoutEdition } from '../../editions';
import type { Tools } from '../../editions/types';
import type { Checkout } from '../../model/checkout';
import type { CheckoutPage } from '../../page/types';
import { billedTo, billingAddressOf, billingSchema, firstBilling, isParcel } from '../billing/values';
import type { EnteredCard, Secret } from '../types';
import { billingFields, type CardValues, cardFields, readExpiration } from './fields';
import { offerToKeep } from './offerToKeep';

const fieldsFor = ({ shop }: Checkout) =>
  edition().showCardBillingAddress ? billingFields(shop.country?.isocode) : [];

const emptied = { cardNumber: '', cvNumber: '', expiration: '', cardHolderName: '' };

const firstValues = (checkout: Checkout): CardValues => ({
  ...firstBilling(checkout, billedTo(checkout)),
  ...emptied,
  saveCard: checkout.shop.saveCreditCardByDefault ?? false,
  defaultPayment: checkout.savedCards.length === 0,
});

const cardOf = (values: CardValues, checkout: Checkout): EnteredCard => ({
  number: digitsOnly(values.cardNumber),
  ...readExpiration(values.expiration),
  cvNumber: values.cvNumber,
  holder: values.cardHolderName,
  isSaved: values.saveCard,
  isDefault: values.defaultPayment,
  billingAddress: billingAddressOf(values, checkout),
});

type Entered = { secret?: Secret; refusal?: VellsException };

const enter = (tools: Tools, card: EnteredCard): Promise<Entered> =>
  Promise.resolve(checkoutEdition().payments.enterCard?.(tools, card)).then(
    (secret) => ({ secret }),
    (reason) => ({ refusal: createAndLogVellsError(reason) }),
  );

const failureOf = (step: Promise<unknown>) => step.then(() => undefined, createAndLogVellsError);

/**
 * `onRefused`: called if the card was refused, or if the request failed. The shopper must then enter or submit the card
 * again.
 */
export function useCardForm(page: CheckoutPage, onRefused: () => void) {
  const tr = useTr();
  const offered = useRef('');
  const { checkout, goTo, order, tools } = page;
  const billing = fieldsFor(checkout);

  /** Offers to ship to a newly entered billing address, but only once for each address. */
  async function keepAddress({ billingSameAsShipping, phone }: CardValues, { billingAddress }: EnteredCard) {
    const address = { ...billingAddress, phone };
    const text = JSON.stringify(address);
    if (billing.length === 0 || !isParcel(checkout) || billingSameAsShipping || offered.current === text) return;
    await offerToKeep(address, page);
    offered.current = text;
  }

  const formik = useForm<CardValues>({
    initialValues: firstValues(checkout),
    validationSchema: () => billingSchema(tr, billing, cardFields),
    async onSubmit(values, form) {
      form.setStatus(undefined);
      const card = cardOf(values, checkout);
      const failure = await failureOf(keepAddress(values, card));
      if (failure) return form.setStatus(failure);

      const { secret, refusal } = await enter(tools, card);
      if (refusal) {
        form.resetForm({ values: isAnswerLost(refusal) ? values : { ...values, ...emptied } });
        form.setStatus(refusal);
        return onRefused();
      }
      if (secret) return order(secret);
      ToastNotification(tr.string(trKeys.Checkout.PAYMENT_INFO_SAVED));
      goTo({ step: 'overview' });
    },
  });
  return { formik, billing };
}
