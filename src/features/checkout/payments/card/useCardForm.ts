import { CART_TYPE, isCartContainsEGiftCard } from '@/commerce/entries';
import { createAndLogVellsError } from '@/core/errors';
import { edition } from '@/env';
import { trKeys, useTr } from '@/i18n';
import type { Address } from '@/records/address';
import { useForm } from '@/ui/forms';
import { ToastNotification } from '@/ui/toast';
import { checkoutEdition } from '../../editions';
import type { Checkout } from '../../model/checkout';
import type { CheckoutPage } from '../../page/types';
import type { EnteredCard, Secret } from '../types';
import { billingFields, type CardValues, cardSchema, readExpiration } from './fields';
import { offerToKeep } from './saveBillingAddress';

/** Whether the bills could go where the parcel goes. */
export const isParcel = ({ cartType, entries }: Checkout) =>
  cartType !== CART_TYPE.BOPIS_ONLY && !isCartContainsEGiftCard(entries);

const fieldsFor = ({ shop }: Checkout) =>
  edition().showCardBillingAddress ? billingFields(shop.country?.isocode) : [];

function firstValues(checkout: Checkout): CardValues {
  const { cart, newCCInfo, savedCards, shop, user } = checkout;
  // Nobody types his address again because the first card was refused.
  const known = newCCInfo?.billingAddress;
  return {
    cardNumber: '',
    expiration: '',
    cvNumber: '',
    cardHolderName: '',
    saveCard: shop.saveCreditCardByDefault ?? false,
    defaultPayment: savedCards.length === 0,
    billingSameAsShipping: isParcel(checkout) && Boolean(cart.deliveryAddress?.firstName),
    firstName: known?.firstName || user.firstName || '',
    lastName: known?.lastName || user.lastName || '',
    line1: known?.line1 ?? '',
    line2: known?.line2 ?? '',
    postalCode: known?.postalCode ?? '',
    town: known?.town ?? '',
    region: known?.region,
    phone: known?.phone ?? '',
  };
}

function billingAddressOf(values: CardValues, { cart, shop }: Checkout): Partial<Address> {
  if (values.billingSameAsShipping && cart.deliveryAddress) return cart.deliveryAddress;
  const { firstName, lastName, line1, line2, postalCode, town, region } = values;
  const country = shop.country ?? { isocode: 'US', name: 'United States' };
  return { firstName, lastName, line1, line2, postalCode, town, region, country };
}

const cardOf = (values: CardValues, checkout: Checkout): EnteredCard => ({
  number: values.cardNumber.replace(/\s/g, ''),
  ...readExpiration(values.expiration),
  cvNumber: values.cvNumber,
  holder: values.cardHolderName,
  isSaved: values.saveCard,
  isDefault: values.defaultPayment,
  billingAddress: billingAddressOf(values, checkout),
});

const emptied = { cardNumber: '', cvNumber: '', expiration: '', cardHolderName: '' };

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
    validationSchema: () => cardSchema(tr, billing),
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
