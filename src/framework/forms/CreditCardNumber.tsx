import { useState } from 'react';
import type { TextInputProps } from '@/platform/ui';
import { CardNumberInput, type CardPictures, determinePartialCardType } from './CardNumberInput';

/** The field starts empty. The initial `value` only determines which card picture is shown first. */
export function CreditCardNumber({ value = '', ...props }: TextInputProps & CardPictures) {
  const [cardType, setCardType] = useState(determinePartialCardType(value));
  const [number, setNumber] = useState('');
  return (
    <CardNumberInput
      {...props}
      cardType={cardType}
      value={number}
      onChangeText={(text) => {
        setNumber(text);
        setCardType(determinePartialCardType(text));
      }}
    />
  );
}
