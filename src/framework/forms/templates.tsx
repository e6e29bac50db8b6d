import type { ComponentType } from 'react';
import { CardNumberInput, numberStart, typeWhileTyping } from './CardNumberInput';
import { type FieldProps, TextField } from './FormField';
import { FormLabelPosition } from './FormLabelPosition';
import { MaskedInput } from './MaskedInput';

const { Above, Floating, Hidden, Inline } = FormLabelPosition;

const MaskedField = ({ config, ...field }: FieldProps) => (
  <TextField
    {...field}
    renderInput={(input) => <MaskedInput {...input} type={config?.type} options={config?.options} />}
  />
);

function CardNumberField({ config = {}, ...field }: FieldProps) {
  const { cardImageWidth = 28, cardImageStyle, creditCardTypeImages, defaultCardImage } = config;
  return (
    <TextField
      {...field}
      textStart={numberStart(cardImageWidth)}
      onBlur={() => {
        field.onBlur();
        config.onBlur?.(field.value);
      }}
      renderInput={(input) => (
        <CardNumberInput
          {...{ ...input, cardImageWidth, cardImageStyle, creditCardTypeImages, defaultCardImage }}
          cardType={typeWhileTyping(String(field.value ?? ''))}
        />
      )}
    />
  );
}

const at = (labelPosition: FormLabelPosition, Field: ComponentType<FieldProps>) => (field: FieldProps) => (
  <Field {...field} labelPosition={labelPosition} />
);

export const creditCardAboveLabelTemplate = at(Above, CardNumberField);
export const creditCardFloatingLabelTemplate = at(Floating, CardNumberField);
export const creditCardHiddenLabelTemplate = at(Hidden, CardNumberField);
export const creditCardInlineLabelTemplate = at(Inline, CardNumberField);

export const maskedInputAboveLabelTemplate = at(Above, MaskedField);
export const maskedInputFloatingLabelTemplate = at(Floating, MaskedField);
export const maskedInputHiddenLabelTemplate = at(Hidden, MaskedField);
export const maskedInputInlineLabelTemplate = at(Inline, MaskedField);

const inline = { creditCard: creditCardInlineLabelTemplate, maskedInput: maskedInputInlineLabelTemplate };
const templates = new Map<unknown, typeof inline>([
  [Above, { creditCard: creditCardAboveLabelTemplate, maskedInput: maskedInputAboveLabelTemplate }],
  [Floating, { creditCard: creditCardFloatingLabelTemplate, maskedInput: maskedInputFloatingLabelTemplate }],
  [Hidden, { creditCard: creditCardHiddenLabelTemplate, maskedInput: maskedInputHiddenLabelTemplate }],
]);

export const getFieldTemplates = (labelPosition: unknown) => templates.get(labelPosition) ?? inline;
