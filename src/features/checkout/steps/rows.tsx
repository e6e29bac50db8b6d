import { type ComponentType, createElement } from 'react';
import { SummaryOverviewContainer } from '@/features/bag';
import { DeliveryEGCOverviewContainer } from '@/features/gift-cards';
import type { RowName } from '../editions/types';
import type { RowProps } from '../page/types';
import { PaymentOverviewContainer } from '../payments/PaymentOverview';
import { ShippingRow } from './addresses';
import { DeliveryOverviewContainer } from './Delivery';
import { GiftOptionOverviewContainer } from './GiftOptions';
import { PersonalInformationOverviewContainer } from './PersonalInformation';
import { PickupInfoOverviewContainer } from './Pickup';
import { PaymentPrivacyInfo } from './PrivacyNotice';

const rows: Record<RowName, ComponentType<RowProps>> = {
  shipping: ShippingRow,
  delivery: DeliveryOverviewContainer,
  pickup: PickupInfoOverviewContainer,
  gift: GiftOptionOverviewContainer,
  buyer: PersonalInformationOverviewContainer,
  eGiftCard: ({ page, disabled }) => (
    <DeliveryEGCOverviewContainer disabled={disabled} goToDeliveryEGC={() => page.goTo({ step: 'eGiftCard' })} />
  ),
  payment: PaymentOverviewContainer,
  summary: ({ page, disabled }) => (
    <SummaryOverviewContainer disabled={disabled} onGoToSummary={() => page.goTo({ step: 'summary' })} />
  ),
  privacy: PaymentPrivacyInfo,
};

/** A row of the overview. */
export const CheckoutRow = ({ name, ...props }: RowProps & { name: RowName }) => createElement(rows[name], props);
