import { showPendingOrder } from '@/commerce/payment';
import { imgRes } from '@/design/resources';
import { typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { Image, type ImageSourcePropType, StyleSheet, Text, View } from '@/platform/ui';
import type { EGiftCardDetails } from '@/records/cart';
import type { Confirmation } from '@/store/confirmation';
import { automation } from '@/ui/automation';
import { Ruler } from '@/ui/controls';
import { AllowNotification } from './AllowNotification';

const testIds = automation.id.OrderConfirmationDetails;
const texts = trKeys.OrderConfirmation;

type HeaderProps = { picture: ImageSourcePropType; pictureId: string; title: string; titleId: string };

const Header = ({ picture, pictureId, title, titleId }: HeaderProps) => (
  <>
    <Image source={picture} accessible={false} style={styles.picture} testID={pictureId} />
    <Text role="heading" style={styles.title} testID={titleId}>
      {title}
    </Text>
  </>
);

const EmailAddress = ({ email }: { email: string }) => (
  <Text style={styles.email} testID={testIds.UserEmailId}>
    {email}
  </Text>
);

function ThanksForGift({ emailID, gift }: { emailID: string; gift: EGiftCardDetails }) {
  const tr = useTr();
  return (
    <View style={styles.thanks}>
      <Header
        picture={imgRes.orderCheckmark}
        pictureId={testIds.ThankYouOrderImage}
        title={tr.string(texts.THANKS_FOR_ORDER_WITH_NAME, { name: gift.fromName })}
        titleId={testIds.ThanksOrderWithName}
      />
      <Text style={styles.text} testID={testIds.OrderConfirmEmailText}>
        {tr.string(texts.ORDER_CONFIRMATION_EMAIL)}
      </Text>
      <EmailAddress email={emailID} />
      <Text style={styles.text} testID={testIds.EGiftCardDeliveryNote}>
        {tr.string(texts.E_GIFT_CARD_DELIVERY_NOTE)}
      </Text>
      <EmailAddress email={gift.recipientEmail} />
    </View>
  );
}

/** Thanks the shopper for the order. If the payment is still pending, this says so instead. */
export function ThankYou({ order, emailID }: Pick<Confirmation, 'order' | 'emailID'>) {
  const tr = useTr();
  const isPending = showPendingOrder(order.paymentResponse, order.paymentMethod);
  const gift = order.entries?.[0]?.egiftCardExtraInfo;
  if (gift && !isPending) return <ThanksForGift emailID={emailID} gift={gift} />;
  return (
    <View style={styles.thanks}>
      {isPending ? (
        <Header
          picture={imgRes.pendingOrder}
          pictureId={testIds.PendingOrderImage}
          title={tr.string(texts.PENDING_FOR_ORDER)}
          titleId={testIds.PendingOrderTitle}
        />
      ) : (
        <Header
          picture={imgRes.orderCheckmark}
          pictureId={testIds.ThankYouOrderImage}
          title={tr.string(texts.THANKS_FOR_ORDER)}
          titleId={testIds.ThanksOrderTitle}
        />
      )}
      <Text style={styles.text} testID={isPending ? testIds.PendingOrderCaption : testIds.ThanksOrderCaption}>
        {tr.string(isPending ? texts.ORDER_PENDING_CAPTION : texts.ORDER_COMPLETED_CAPTION)}
      </Text>
      <EmailAddress email={emailID} />
      <Ruler style={styles.ruler} />
      <AllowNotification />
    </View>
  );
}

const styles = StyleSheet.create({
  thanks: { alignItems: 'center', gap: 16, paddingVertical: 8 },
  picture: { width: 44, height: 44 },
  title: { ...typography.header3, textAlign: 'center' },
  text: { ...typography.meta, textAlign: 'center' },
  email: { ...typography.metaBold, textAlign: 'center' },
  ruler: { width: 279, maxWidth: '100%', alignSelf: 'center', marginVertical: 8 },
});
