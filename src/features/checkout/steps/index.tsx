import { type ComponentType, createElement, type ReactNode } from 'react';
import { DeliveryEGCsDetailsContainer } from '@/features/gift-cards';
import { StyleSheet, View } from '@/platform/ui';
import { automation } from '@/ui/automation';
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
import { SummaryDetailsContainer } from './summary/Summary';

const GiftOptionsFrame = ({ children }: { children: ReactNode }) => (
  <View testID={automation.id.Checkout.GiftOptions} style={styles.gifts}>
    {children}
  </View>
);

const steps: { [Name in Step]: ComponentType<StepProps<Name>> } = {
  overview: CheckoutOverview,
  shipping: ShippingStep,
  address: AddressStep,
  checkAddress: CheckAddressStep,
  pickupContact: PickupContactStep,
  delivery: DeliveryDetailsContainer,
  pickup: PickupDetailsContainer,
  gift: (props) => (
    <GiftOptionsFrame>
      <GiftOptionsDetailsContainer {...props} />
    </GiftOptionsFrame>
  ),
  buyer: PersonalInformationsDetailsContainer,
  eGiftCard: ({ page }) => (
    <GiftOptionsFrame>
      <DeliveryEGCsDetailsContainer onGoToOverview={() => page.goTo({ step: 'overview' })} />
    </GiftOptionsFrame>
  ),
  payment: PaymentDetailsContainer,
  newCard: NewCCFormContainer,
  securityCode: CvNumberConfirmContainer,
  payPage: PayPage,
  summary: SummaryDetailsContainer,
};

/** Shows the current step. */
export const CheckoutStep = <Name extends Step>(props: StepProps<Name>) =>
  createElement<StepProps<Name>>(steps[props.place.step], props);

const styles = StyleSheet.create({ gifts: { flexShrink: 1 } });
