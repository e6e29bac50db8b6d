import { useRef } from 'react';
import { digitsOnly } from '@/commerce/inputMask';
import { createAndLogVellsError, isAnswerLost, type VellsException } from '@/core/errors';
import { edition } from '@/env';
import { trKeys, useTr } from '@/i18n';
import { useForm } from '@/ui/forms';
import { ToastNotification } from '@/ui/toast';
import { checkoutEdition } from '../../editions';
import type { CheckoutTools } from '../../editions/types';
import type { Checkout } from '../../model/checkout';
import type { CheckoutPage } from '../../page/types';
import {
  createBillingSchema,
  getCardBillingAddress,
  getInitialBillingValues,
  isShippedToAddress,
  toBillingAddress,
} from '../billing/values';
import type { CardSecret, EnteredCard } from '../types';
import { type CardValues, cardFields, getBillingFields, readExpiration } from './fields';
import { offerToShipToBillingAddress } from './offerToShipToBillingAddress';

const getVisibleBillingFields = ({ shop }: Checkout) =>
  edition().showCardBillingAddress ? getBillingFields(shop.country?.isocode) : [];

const emptyCard = { cardNumber: '', cvNumber: '', expiration: '', cardHolderName: '' };

const getInitialValues = (checkout: Checkout): CardValues => ({
  ...getInitialBillingValues(checkout, getCardBillingAddress(checkout)),
  ...emptyCard,
  saveCard: checkout.shop.saveCreditCardByDefault ?? false,
  defaultPayment: checkout.savedCards.length === 0,
});

const toEnteredCard = (values: CardValues, checkout: Checkout): EnteredCard => ({
  number: digitsOnly(values.cardNumber),
  ...readExpiration(values.expiration),
  cvNumber: values.cvNumber,
  holder: values.cardHolderName,
  isSaved: values.saveCard,
  isDefault: values.defaultPayment,
  billingAddress: toBillingAddress(values, checkout),
});

type SubmitResult = { secret?: CardSecret; refusal?: VellsException };

const submitCard = (tools: CheckoutTools, card: EnteredCard): Promise<SubmitResult> =>
  Promise.resolve(checkoutEdition().payments.enterCard?.(tools, card)).then(
    (secret) => ({ secret }),
    (reason) => ({ refusal: createAndLogVellsError(reason) }),
  );

const resolveToError = (step: Promise<unknown>) => step.then(() => undefined, createAndLogVellsError);

/**
 * `onRefused`: called if the card was refused, or if the request failed. The shopper must then enter or submit the card
 * again.
 */
export function useCardForm(page: CheckoutPage, onRefused: () => void) {
  const tr = useTr();
  const offeredAddress = useRef('');
  const { checkout, goTo, order, tools } = page;
  const billing = getVisibleBillingFields(checkout);

  /** Offers to ship to a newly entered billing address, but only once for each address. */
  async function offerAddress({ billingSameAsShipping, phone }: CardValues, { billingAddress }: EnteredCard) {
    const address = { ...billingAddress, phone };
    const text = JSON.stringify(address);
    if (
      billing.length === 0 ||
      !isShippedToAddress(checkout) ||
      billingSameAsShipping ||
      offeredAddress.current === text
    )
      return;
    await offerToShipToBillingAddress(address, page);
    offeredAddress.current = text;
  }

  const formik = useForm<CardValues>({
    initialValues: getInitialValues(checkout),
    validationSchema: () => createBillingSchema(tr, billing, cardFields),
    validateOnMount: true,
    async onSubmit(values, form) {
      form.setStatus(undefined);
      const card = toEnteredCard(values, checkout);
      const failure = await resolveToError(offerAddress(values, card));
      if (failure) return form.setStatus(failure);

      const { secret, refusal } = await submitCard(tools, card);
      if (refusal) {
        form.resetForm({ values: isAnswerLost(refusal) ? values : { ...values, ...emptyCard } });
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
