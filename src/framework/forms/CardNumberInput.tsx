import { determineCardType } from '@/commerce/cardNumbers';
import { applyInputMask } from '@/commerce/inputMask';
import {
  Image,
  type ImageSourcePropType,
  type ImageStyle,
  type StyleProp,
  StyleSheet,
  TextInput,
  type TextInputProps,
  useFormattedInput,
  View,
} from '@/platform/ui';
import { cardPictures } from './cardPictures';

export type CardPicture = { type: string; image: ImageSourcePropType };
export type CardPictures = {
  /** The width of the card's picture in pixels. The number starts 10 pixels to the right of the picture. */
  cardImageWidth: number;
  cardImageStyle?: StyleProp<ImageStyle>;
  /** Pictures by card type. They are used instead of the built-in ones. */
  creditCardTypeImages?: CardPicture[];
  defaultCardImage?: ImageSourcePropType;
};

const picturesByCardType = new Map<string, ImageSourcePropType>([
  ['AMERICANEXPRESS', cardPictures.amex],
  ['DISCOVER', cardPictures.discover],
  ['MASTERCARD', cardPictures.mastercard],
  ['VISA', cardPictures.visa],
]);

/** Returns the card's type, even if the number is still incomplete. */
export const determinePartialCardType = (number: string) => determineCardType(number, { allowPartial: true });

/**
 * Inserts spaces between the groups of digits. The card type is determined from `number` each time, because a pasted
 * number may be of another type than the previous one.
 */
const groupDigits = (number: string) =>
  applyInputMask(
    number,
    determinePartialCardType(number) === 'AMERICANEXPRESS' ? '9999 999999 99999' : '9999 9999 9999 9999',
  );

export const getCardNumberPadding = (cardImageWidth: number) => cardImageWidth + 10;

type Props = TextInputProps & CardPictures & { cardType: string | undefined };

/** Groups the digits as on the card, and shows the logo of the card's network. */
export function CardNumberInput({ cardType, cardImageWidth, cardImageStyle, style, ...props }: Props) {
  const { creditCardTypeImages, defaultCardImage, value, onChangeText, onBlur, ...input } = props;
  const written = useFormattedInput(
    { value, onBlur, onChangeText: (text) => onChangeText?.(groupDigits(text)) },
    groupDigits,
  );
  const picture =
    cardType === undefined
      ? (defaultCardImage ?? cardPictures.creditCard)
      : (creditCardTypeImages?.find(({ type }) => type === cardType)?.image ?? picturesByCardType.get(cardType));
  return (
    <View style={sheet.field}>
      <TextInput
        {...input}
        {...written}
        private
        style={[style, { paddingLeft: getCardNumberPadding(cardImageWidth) }]}
      />
      {picture && <Image aria-hidden resizeMode="contain" source={picture} style={[sheet.picture, cardImageStyle]} />}
    </View>
  );
}

const sheet = StyleSheet.create({
  field: { flexGrow: 1, flexShrink: 1, minWidth: 0, justifyContent: 'center' },
  picture: { position: 'absolute', left: 2, width: 28, height: 17, pointerEvents: 'none' },
});
