import { useState } from 'react';
import { PaymentMode } from '@/commerce/payment';
import { Page, type StoryGroup } from '@/design/stories/page';
import { typography } from '@/design/theme';
import { Text, View } from '@/platform/ui';
import { SwipeableRow } from '@/ui/controls';
import { AddressLines, AmountLines, getCardImage, PaymentDetailsUI } from '.';

const savedCard = { cardType: { code: 'visa' }, cardNumber: 'xxxxxxxxxxxx4242', expiryMonth: '12', expiryYear: '2099' };
const { newCC, expressAndDefault, giftcard, afterPay, venmo, ...others } = PaymentMode;

function SwipeableExample() {
  const [isSwiped, setIsSwiped] = useState(false);
  const [isThere, setIsThere] = useState(true);
  return (
    isThere && (
      <SwipeableRow isSwiped={isSwiped} onSwipe={() => setIsSwiped(!isSwiped)} onDelete={() => setIsThere(false)}>
        <View style={{ padding: 24 }}>
          <Text style={typography.paragraph}>Swipe to the left</Text>
        </View>
      </SwipeableRow>
    )
  );
}

export const purchaseStories: StoryGroup = {
  title: 'Purchases',
  stories: {
    'Ways to pay': () => (
      <Page>
        <PaymentDetailsUI paymentMode={expressAndDefault} expressPaymentDetails={savedCard} />
        <PaymentDetailsUI
          paymentMode={expressAndDefault}
          expressPaymentDetails={{ ...savedCard, cardType: { code: 'amex' }, expiryMonth: '01', expiryYear: '20' }}
        />
        <PaymentDetailsUI
          paymentMode={newCC}
          newCCInfo={{ tokenInfo: { cardType: '002', maskedPan: '555555XXXXXX4444' } }}
        />
        <PaymentDetailsUI paymentMode={newCC} adyenCardInfo={{}} />
        <PaymentDetailsUI paymentMode={giftcard} expressPaymentDetails={{ cardNumber: '1234' }} />
        <PaymentDetailsUI paymentMode={afterPay} orderTotal={100} />
        <PaymentDetailsUI paymentMode={afterPay} afterPayOrderId="400123" />
        <PaymentDetailsUI paymentMode={venmo} venmoInfo={{ user: '@sam' }} />
        {Object.values(others).map((mode) => (
          <PaymentDetailsUI key={mode} paymentMode={mode} />
        ))}
      </Page>
    ),
    'Card brands': () => (
      <Page>
        {['visa', 'mc', 'amex', 'disc', 'bcmc', 'dinersclub', 'jcb', 'dankort', 'cartebancaire', 'maestro', '000'].map(
          (code) => (
            <View key={code}>{getCardImage(code)}</View>
          ),
        )}
      </Page>
    ),
    'Amounts and address': () => (
      <Page>
        <AmountLines
          amounts={[
            { label: 'SUBTOTAL', value: '$59.50' },
            { label: 'ESTIMATED TAX', value: '$4.91' },
            { label: 'SHIPPING', value: 'Free for Vell’s® Gold Loop™ Members' },
            { label: 'TOTAL', textInBrackets: 'Inclusive Of GST', value: '$64.41', isTotal: true },
          ]}
        />
        <AddressLines
          address={{
            firstName: 'Sam',
            lastName: 'Rivera',
            line1: '12 Juniper Road',
            town: 'Austin',
            region: { isocode: 'US-TX', isocodeShort: 'TX' },
            postalCode: '78701',
          }}
        />
      </Page>
    ),
    'Row to swipe away': () => <SwipeableExample />,
  },
};
