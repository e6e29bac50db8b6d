import { PaymentMode } from '@/commerce/payment';
import { type Drawing, imgRes, SvgRes } from '@/design/resources';
import { isVka } from '@/env';
import { type TextKey, trKeys, useTr } from '@/i18n';
import { Image, type ImageSourcePropType, StyleSheet, View } from '@/platform/ui';
import { automation } from '@/ui/automation';

type Picture = Drawing | ImageSourcePropType;

/** Shows a logo, which is a bitmap or an SVG drawing. Screen readers announce `name`. */
function Logo({ picture: Picture, name, testID }: { picture: Picture; name?: string; testID?: string }) {
  const isSilent = !name;
  return (
    <View accessible={!isSilent} role={isSilent ? undefined : 'img'} aria-label={name} testID={testID}>
      {typeof Picture === 'function' ? (
        <Picture aria-hidden />
      ) : (
        <Image source={Picture} accessible={false} accessibilityIgnoresInvertColors />
      )}
    </View>
  );
}

const { Checkout } = trKeys;

const paymentLogos: Readonly<Record<string, { picture: Picture; name: TextKey }>> = {
  [PaymentMode.apple]: { picture: imgRes.applePay, name: Checkout.APPLE_PAY },
  [PaymentMode.googlePay]: { picture: SvgRes.GooglePay, name: Checkout.GOOGLE_PAY },
  [PaymentMode.sofort]: { picture: imgRes.sofort, name: Checkout.SOFORT },
  [PaymentMode.dotpay]: { picture: imgRes.dotpay, name: Checkout.DOTPAY },
  [PaymentMode.klarna]: { picture: SvgRes.Klarna, name: Checkout.KLARNA },
  [PaymentMode.klarnaPayOverTime]: { picture: SvgRes.Klarna, name: Checkout.KLARNA_PAY_OVER_TIME },
  [PaymentMode.klarnaPayNow]: { picture: SvgRes.Klarna, name: Checkout.KLARNA_PAY_NOW },
  [PaymentMode.ideal]: { picture: imgRes.ideal, name: Checkout.IDEAL },
  [PaymentMode.eps]: { picture: imgRes.eps, name: Checkout.EPS },
  [PaymentMode.bancontact]: { picture: SvgRes.Bancontact, name: Checkout.BANCONTACT },
  [PaymentMode.paypal]: { picture: imgRes.paypalLogo, name: Checkout.PAYPAL },
  [PaymentMode.venmo]: { picture: SvgRes.VenmoFull, name: Checkout.VENMO },
  [PaymentMode.afterPay]: { picture: imgRes.afterPayFull, name: Checkout.AFTER_PAY },
};

const findPaymentLogo = (mode: string) => (Object.hasOwn(paymentLogos, mode) ? paymentLogos[mode] : undefined);

/** Returns the payment method's name, as shoppers know it. Cards and India's payment methods have no name here. */
export const getPaymentName = (mode: string) => findPaymentLogo(mode)?.name;

type PaymentLogoProps = {
  mode: string;
  /** The name is already shown beside the picture. */
  isNamed?: boolean;
  testID?: string;
};

export function PaymentLogo({ mode, isNamed = false, testID }: PaymentLogoProps) {
  const tr = useTr();
  const mark = findPaymentLogo(mode);
  if (!mark) return null;
  const picture = mode === PaymentMode.paypal && !isVka ? imgRes.paypal : mark.picture;
  return <Logo picture={picture} name={isNamed ? undefined : tr.string(mark.name)} testID={testID} />;
}

/** The picture of a card whose brand is unknown. */
export const EncryptedCard = () => (
  <View style={styles.card}>
    <View style={styles.stripe} />
  </View>
);

/** The codes that the back ends use for each brand, in lower case. The numbers come from the card service. */
const cardBrands: Readonly<Record<string, { codes: string[]; picture: Picture }>> = {
  Visa: { codes: ['001', 'visa'], picture: SvgRes.Visa },
  Mastercard: {
    codes: ['002', 'mastercard', 'master', 'mc', 'master_card', 'master card'],
    picture: SvgRes.MasterCard,
  },
  'American Express': { codes: ['003', 'amex'], picture: SvgRes.Amex },
  Discover: { codes: ['004', 'discover', 'disc'], picture: SvgRes.Discover },
  Bancontact: { codes: ['005', 'bcmc'], picture: SvgRes.Bancontact },
  iDEAL: { codes: ['006', 'ideal'], picture: imgRes.ideal },
  EPS: { codes: ['007', 'eps'], picture: imgRes.eps },
  Dotpay: { codes: ['008', 'dotpay'], picture: imgRes.dotpay },
  'Diners Club': { codes: ['dinersclub'], picture: SvgRes.Diners },
  JCB: { codes: ['jcb'], picture: imgRes.jcb },
  Dankort: { codes: ['dankort'], picture: SvgRes.Dankort },
  'Carte Bancaire': { codes: ['cartebancaire'], picture: SvgRes.CarteBancaire },
  Maestro: { codes: ['maestro'], picture: SvgRes.Maestro },
  RuPay: { codes: ['rupay'], picture: imgRes.rupay },
};

export function getCardImage(code: string) {
  const testID = automation.id.PaymentMethodsScreen.CardImage;
  const [name, card] = Object.entries(cardBrands).find(([, { codes }]) => codes.includes(code.toLowerCase())) ?? [];
  return <Logo picture={card?.picture ?? EncryptedCard} name={name} testID={testID} />;
}

const styles = StyleSheet.create({
  card: {
    width: 42,
    height: 31,
    marginRight: 5,
    paddingTop: 5,
    borderWidth: 1,
    borderRadius: 2,
    borderColor: 'rgb(51, 51, 51)',
    backgroundColor: 'rgb(51, 51, 51)',
  },
  stripe: { height: '20%', backgroundColor: 'white' },
});
