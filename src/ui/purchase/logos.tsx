import { PaymentMode } from '@/commerce/payment';
import { paymentMethods } from '@/commerce/paymentMethods';
import { type Drawing, imgRes, SvgRes } from '@/design/resources';
import { isVka } from '@/env';
import { type TextKey, useTr } from '@/i18n';
import { Image, type ImageSourcePropType, StyleSheet, View } from '@/platform/ui';
import { automation } from '@/ui/automation';

type Picture = Drawing | ImageSourcePropType;

/** Shows a logo, which is a bitmap or an SVG drawing. Screen readers announce `name`. */
function Logo({ picture: Picture, name, testID }: { picture: Picture; name?: string; testID?: string }) {
  const isDecorative = !name;
  return (
    <View accessible={!isDecorative} role={isDecorative ? undefined : 'img'} aria-label={name} testID={testID}>
      {typeof Picture === 'function' ? (
        <Picture aria-hidden />
      ) : (
        <Image source={Picture} accessible={false} accessibilityIgnoresInvertColors />
      )}
    </View>
  );
}

const pictures = { ...imgRes, ...SvgRes };
type PaymentMethod = { name: TextKey; logo: keyof typeof pictures };
const methods: Readonly<Record<string, PaymentMethod>> = { ...paymentMethods.vka, ...paymentMethods.vke };
const findMethod = (mode: string) => (Object.hasOwn(methods, mode) ? methods[mode] : undefined);

/** Returns the payment method's name, as shoppers know it. Saved cards and India's payment methods have no name here. */
export const getPaymentName = (mode: string) => findMethod(mode)?.name;

type PaymentLogoProps = {
  mode: string;
  /** The name is already shown beside the picture. */
  isNamed?: boolean;
  testID?: string;
};

export function PaymentLogo({ mode, isNamed = false, testID }: PaymentLogoProps) {
  const tr = useTr();
  const method = findMethod(mode);
  if (!method) return null;
  const picture = mode === PaymentMode.paypal && !isVka ? imgRes.paypal : pictures[method.logo];
  return <Logo picture={picture} name={isNamed ? undefined : tr.string(method.name)} testID={testID} />;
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
