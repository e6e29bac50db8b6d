import { type ComponentType, createElement } from 'react';
import { DeliveryEGCsDetailsContainer } from '@/features/gift-cards';
import type { Step } from '../model/place';
import type { StepProps } from '../page/types';
import { CvNumberConfirmContainer } from '../payments/card/CvNumberConfirm';
import { NewCCFormContainer } from '../payments/card/NewCCForm';
import { PaymentDetailsContainer } from '../payments/PaymentDetails';
import { PayPage } from '../payments/pages/PayPage';
import { AddressStep, CheckAddressStep, PickupContactStep, ShippingStep } from './addresses';
import { DeliveryDetailsContainer } from './Delivery';
import { GiftOptionsDetailsContainer } from './GiftOptions';
import { CheckoutOverview } from './Overview';
import { PersonalInformationsDetailsContainer } from './PersonalInformation';
import { PickupDetailsContainer } from './Pickup';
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
