import { useState } from 'react';
import type { TextInputProps } from '@/platform/ui';
import { CardNumberInput, type CardPictures, typeWhileTyping } from './CardNumberInput';

/** Starts empty: the initial `value` only determines which type of card is shown at first. */
export function CreditCardNumber({ value = '', ...props }: TextInputProps & CardPictures) {
  const [cardType, setCardType] = useState(typeWhileTyping(value));
  const [number, setNumber] = useState('');
  return (
    <CardNumberInput
      {...props}
      cardType={cardType}
      value={number}
      onChangeText={(text) => {
        setNumber(text);
        setCardType(typeWhileTyping(text));
      }}
    />
  );
}
