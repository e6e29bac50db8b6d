import { determineCardType } from '@/commerce/cardNumbers';
import { mask } from '@/commerce/mask';
import {
  Image,
  type ImageSourcePropType,
  type ImageStyle,
  type StyleProp,
  StyleSheet,
  TextInput,
  type TextInputProps,
  useArranged,
  View,
} from '@/platform/ui';
import { cardPictures } from './cardPictures';

export type CardPicture = { type: string; image: ImageSourcePropType };
export type CardPictures = {
  /** The number begins a little behind a picture of this width. */
  cardImageWidth: number;
  cardImageStyle?: StyleProp<ImageStyle>;
  /** In place of the pictures that the library has. */
  creditCardTypeImages?: CardPicture[];
  defaultCardImage?: ImageSourcePropType;
};

const networks = new Map<string, ImageSourcePropType>([
  ['AMERICANEXPRESS', cardPictures.amex],
  ['DISCOVER', cardPictures.discover],
  ['MASTERCARD', cardPictures.mastercard],
  ['VISA', cardPictures.visa],
]);

/** The type of a card whose number is still being typed. */
export const typeWhileTyping = (number: string) => determineCardType(number, { allowPartial: true });

/** Its own digits say how a number is grouped: one that is pasted over another may be longer. */
const group = (number: string) =>
  mask(number, typeWhileTyping(number) === 'AMERICANEXPRESS' ? '9999 999999 99999' : '9999 9999 9999 9999');

export const numberStart = (cardImageWidth: number) => cardImageWidth + 10;

type Props = TextInputProps & CardPictures & { cardType: string | undefined };

/** Groups the digits as they stand on the card, and shows whose card it is. */
export function CardNumberInput({ cardType, cardImageWidth, cardImageStyle, style, ...props }: Props) {
  const { creditCardTypeImages, defaultCardImage, value, onChangeText, onBlur, ...input } = props;
  const written = useArranged({ value, onBlur, onChangeText: (text) => onChangeText?.(group(text)) }, group);
  const picture =
    cardType === undefined
      ? (defaultCardImage ?? cardPictures.creditCard)
      : (creditCardTypeImages?.find(({ type }) => type === cardType)?.image ?? networks.get(cardType));
  return (
    <View style={sheet.field}>
      <TextInput {...input} {...written} private style={[style, { paddingLeft: numberStart(cardImageWidth) }]} />
      {picture && <Image aria-hidden resizeMode="contain" source={picture} style={[sheet.picture, cardImageStyle]} />}
    </View>
  );
}

const sheet = StyleSheet.create({
  field: { flexGrow: 1, flexShrink: 1, minWidth: 0, justifyContent: 'center' },
  picture: { position: 'absolute', left: 2, width: 28, height: 17, pointerEvents: 'none' },
});
