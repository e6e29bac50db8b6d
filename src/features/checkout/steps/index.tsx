import { type ComponentType, createElement } from 'react';
import { SummaryOverviewContainer } from '@/features/bag';
import { DeliveryEGCOverviewContainer, DeliveryEGCsDetailsContainer } from '@/features/gift-cards';
import type { RowName } from '../editions/types';
import type { Step } from '../model/place';
import type { RowProps, StepProps } from '../page/types';
import { CvNumberConfirmContainer } from '../payments/CvNumberConfirm';
import { NewCCFormContainer } from '../payments/NewCCForm';
import { PaymentDetailsContainer } from '../payments/PaymentDetails';
import { PaymentOverviewContainer } from '../payments/PaymentOverview';
import { PayPage } from '../payments/PayPage';
import { AddressStep, CheckAddressStep, PickupContactStep, ShippingRow, ShippingStep } from './addresses';
import { DeliveryDetailsContainer, DeliveryOverviewContainer } from './Delivery';
import { GiftOptionOverviewContainer, GiftOptionsDetailsContainer } from './GiftOptions';
import { CheckoutOverview } from './Overview';
import { PersonalInformationOverviewContainer, PersonalInformationsDetailsContainer } from './PersonalInformation';
import { PickupDetailsContainer, PickupInfoOverviewContainer } from './Pickup';
import { PaymentPrivacyInfo } from './PrivacyNotice';
import { SummaryDetailsContainer } from './Summary';

const steps: { [Name in Step]: ComponentType<StepProps<Name>> } = {
  overview: CheckoutOverview,
  shipping: ShippingStep,
  address: AddressStep,
  checkAddress: CheckAddressStep,
  pickupContact: PickupContactStep,
  delivery: DeliveryDetailsContainer,
  pickup: PickupDetailsContainer,
  gift: GiftOptionsDetailsContainer,
  buyer: PersonalInformationsDetailsContainer,
  eGiftCard: ({ page }) => <DeliveryEGCsDetailsContainer onGoToOverview={() => page.goTo({ step: 'overview' })} />,
  payment: PaymentDetailsContainer,
  newCard: NewCCFormContainer,
  securityCode: CvNumberConfirmContainer,
  payPage: PayPage,
  summary: SummaryDetailsContainer,
};

/** The step at this place. */
export const CheckoutStep = <Name extends Step>(props: StepProps<Name>) =>
  createElement<StepProps<Name>>(steps[props.place.step], props);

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
