import { type ReactNode, type Ref, useImperativeHandle, useRef } from 'react';
import { determineCardType, validate } from '@/commerce/cardNumbers';
import { isExpired } from '@/commerce/cards';
import { textContentPresets } from '@/commerce/fieldHints';
import { translationKeys, useTr } from '@/i18n';
import {
  Image,
  type ImageSourcePropType,
  type ImageStyle,
  type StyleProp,
  StyleSheet,
  Text,
  View,
  type ViewStyle,
} from '@/platform/ui';
import { useDeprecation } from '../useDeprecation';
import type { CardPicture } from './CardNumberInput';
import { type FieldOptions, Form, type FormHandle, type FormProps } from './Form';
import { type FormValue, fieldKinds, refineFieldKind } from './fieldKinds';
import { getFieldTemplates } from './templates';

export type CreditCardFormHandle = {
  /** Returns true if all fields are filled in and the card's data is valid. Otherwise marks invalid fields. */
  validate(): boolean;
  getValue(): FormValue | undefined;
  validateNumber(card: FormValue): boolean;
  validateCCNumber(card: FormValue): boolean;
  validateCreditCard(card: FormValue): boolean;
  /** Returns the error text for the number, or an empty string if the number is valid. */
  handleNumberError(card: FormValue): string;
};

type Props = Pick<FormProps, 'fieldsOptions' | 'fieldsStyleConfig' | 'labelPosition' | 'value' | 'onChange'> & {
  ref?: Ref<CreditCardFormHandle>;
  supportedCards?: CardPicture[];
  defaultCardImage?: ImageSourcePropType;
  supportedCardsLabel?: ReactNode;
  supportedCardsStyle?: StyleProp<ViewStyle>;
  supportedIconStyle?: StyleProp<ImageStyle>;
  hideName?: boolean;
  style?: StyleProp<ViewStyle>;
};

const { text } = fieldKinds;
const cvvFieldKind = { ...text, input: { private: true } };
const cardNumberFieldKind = refineFieldKind(cvvFieldKind, (value) => String(value).length >= 4);
const allFields = { number: cardNumberFieldKind, name: text, expirationDate: text, cvv: cvvFieldKind };
const fieldsWithoutName = { number: cardNumberFieldKind, expirationDate: text, cvv: cvvFieldKind };
const texts = translationKeys.keel.checkout.creditCardForm;

/** Reads an expiration date such as "07/29", which means July 2029. */
function readExpiration(date: string) {
  const [month = '', year = ''] = date.split('/');
  return { expiryMonth: Number.parseInt(month, 10), expiryYear: Number.parseInt(`20${year}`, 10) };
}

const readText = (card: FormValue, field: string) => String(card[field] ?? '');

export function CreditCardForm({ ref, supportedCards, defaultCardImage, hideName, ...props }: Props) {
  useDeprecation('CreditCardForm');
  const tr = useTr();
  const form = useRef<FormHandle>(null);
  const { fieldsOptions, fieldsStyleConfig, labelPosition, value, onChange, supportedCardsLabel } = props;

  const markUnless = (isValid: boolean, field: string) => {
    if (!isValid) form.current?.getComponent(field)?.setError(true);
    return isValid;
  };
  const checkCard = (card: FormValue) => {
    const number = readText(card, 'number');
    const dates = readExpiration(readText(card, 'expirationDate'));
    return {
      ...dates,
      ...validate({ cardType: determineCardType(number), number, cvv: readText(card, 'cvv'), ...dates }),
    };
  };
  const validateCCNumber = (card: FormValue) => markUnless(checkCard(card).validCardNumber, 'number');
  const validateNumber = (card: FormValue) =>
    !form.current || Boolean(form.current.getComponent('number')?.validate().isValid && validateCCNumber(card));
  const validateCreditCard = (card: FormValue) => {
    const { expiryMonth, expiryYear, validCardNumber, validExpiryMonth, validExpiryYear, validCvv } = checkCard(card);
    const isCurrent = validExpiryMonth && validExpiryYear && !isExpired(expiryMonth, expiryYear);
    const checks = [
      markUnless(validCardNumber, 'number'),
      markUnless(isCurrent, 'expirationDate'),
      markUnless(validCvv, 'cvv'),
    ];
    return checks.every(Boolean);
  };

  useImperativeHandle(ref, () => ({
    validate: () => {
      if (!form.current) return true;
      const card = form.current.getValue();
      return card !== undefined && validateCreditCard(card);
    },
    getValue: () => form.current?.getValue(),
    validateNumber,
    validateCCNumber,
    validateCreditCard,
    handleNumberError: (card) => (validateNumber(card) ? '' : tr.string(texts.numberError)),
  }));

  const { creditCard, maskedInput } = getFieldTemplates(labelPosition);
  const options: Record<string, FieldOptions> = {
    number: {
      ...textContentPresets.cardNumber,
      keyboardType: 'phone-pad',
      returnKeyType: 'next',
      autoCorrect: false,
      autoCapitalize: 'none',
      label: tr.string(texts.numberLabel),
      placeholder: tr.string(texts.numberPlaceholder),
      error: tr.string(texts.numberError),
      template: creditCard,
      config: {
        cardImageStyle: styles.cardImage,
        cardImageWidth: 26,
        creditCardTypeImages: supportedCards,
        defaultCardImage,
        onBlur: (number) => void validateNumber({ number }),
      },
    },
    name: {
      ...textContentPresets.cardHolderName,
      label: tr.string(texts.name),
      placeholder: tr.string(texts.name),
      error: tr.string(texts.nameError),
    },
    expirationDate: {
      ...textContentPresets.expiration,
      keyboardType: 'phone-pad',
      label: tr.string(texts.expirationLabel),
      placeholder: tr.string(texts.expirationPlaceholder),
      error: tr.string(texts.expirationError),
      template: maskedInput,
      config: { type: 'custom', options: { mask: '99/99' } },
    },
    cvv: {
      ...textContentPresets.cvv,
      keyboardType: 'phone-pad',
      label: tr.string(texts.cscPlaceholder),
      placeholder: tr.string(texts.cscPlaceholder),
      error: tr.string(texts.cscError),
      template: maskedInput,
      config: { type: 'custom', options: { mask: '9999' } },
    },
  };
  return (
    <View style={props.style}>
      <View style={[styles.cards, props.supportedCardsStyle, styles.aboveForm]}>
        {typeof supportedCardsLabel === 'string' ? <Text>{supportedCardsLabel}</Text> : supportedCardsLabel}
        {supportedCards?.map(({ type, image }) => (
          <Image
            key={`supported-card-${type}`}
            accessibilityLabel={type}
            source={image}
            style={props.supportedIconStyle}
          />
        ))}
      </View>
      <Form
        ref={form}
        validateOnBlur
        fieldsTypes={hideName ? fieldsWithoutName : allFields}
        fieldsOptions={{ ...options, ...fieldsOptions }}
        fieldsStyleConfig={fieldsStyleConfig}
        labelPosition={labelPosition}
        value={value}
        onChange={onChange}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  cards: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-around', marginVertical: 5 },
  aboveForm: { marginBottom: 15 },
  cardImage: { marginLeft: 2, marginTop: -1 },
});
