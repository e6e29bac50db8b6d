import { type ComponentType, createElement } from 'react';
import { getGCExtraInfoFromCart } from '@/commerce/gifts';
import { formatAmountToPay } from '@/features/bag';
import { DeliveryEGCOverviewContainer } from '@/features/gift-cards';
import { trKeys, useTr } from '@/i18n';
import { automation } from '@/ui/automation';
import type { RowName } from '../editions/types';
import type { RowProps } from '../page/types';
import { PaymentOverviewContainer } from '../payments/PaymentOverview';
import { ShippingRow } from './addresses';
import { DeliveryOverviewContainer } from './Delivery';
import { GiftOptionOverviewContainer } from './GiftOptions';
import { PersonalInformationOverviewContainer } from './PersonalInformation';
import { PickupInfoOverviewContainer } from './Pickup';
import { PaymentPrivacyInfo } from './PrivacyNotice';
import { SectionRow } from './SectionRow';

/** The row of the overview that shows the amount to pay and opens the summary. */
function SummaryOverviewContainer({ page: { checkout, goTo }, disabled }: RowProps) {
  const tr = useTr();
  const { cart } = checkout;
  return (
    <SectionRow
      title={tr.string(trKeys.Checkout.PURCHASE_SUMMARY)}
      lines={[formatAmountToPay(cart)]}
      disabled={disabled}
      automationId={automation.id.Checkout.PurchaseSummaryContainer}
      onPress={() => goTo({ step: 'summary' })}
    />
  );
}

const rows: Record<RowName, ComponentType<RowProps>> = {
  shipping: ShippingRow,
  delivery: DeliveryOverviewContainer,
  pickup: PickupInfoOverviewContainer,
  gift: GiftOptionOverviewContainer,
  buyer: PersonalInformationOverviewContainer,
  eGiftCard: ({ page, disabled }) => (
    <DeliveryEGCOverviewContainer
      recipientEmail={getGCExtraInfoFromCart(page.checkout.cart.deliveryOrderGroups).recipientEmail}
      disabled={disabled}
      goToDeliveryEGC={() => page.goTo({ step: 'eGiftCard' })}
    />
  ),
  payment: PaymentOverviewContainer,
  summary: SummaryOverviewContainer,
  privacy: PaymentPrivacyInfo,
};

/** A row of the overview. */
export const CheckoutRow = ({ name, ...props }: RowProps & { name: RowName }) => createElement(rows[name], props);
