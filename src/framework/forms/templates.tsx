import type { ComponentType } from 'react';
import { CardNumberInput, determinePartialCardType, getCardNumberPadding } from './CardNumberInput';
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
      textStart={getCardNumberPadding(cardImageWidth)}
      onBlur={() => {
        field.onBlur();
        config.onBlur?.(field.value);
      }}
      renderInput={(input) => (
        <CardNumberInput
          {...{ ...input, cardImageWidth, cardImageStyle, creditCardTypeImages, defaultCardImage }}
          cardType={determinePartialCardType(String(field.value ?? ''))}
        />
      )}
    />
  );
}

const withLabelPosition =
  (labelPosition: FormLabelPosition, Field: ComponentType<FieldProps>) => (field: FieldProps) => (
    <Field {...field} labelPosition={labelPosition} />
  );

export const creditCardAboveLabelTemplate = withLabelPosition(Above, CardNumberField);
export const creditCardFloatingLabelTemplate = withLabelPosition(Floating, CardNumberField);
export const creditCardHiddenLabelTemplate = withLabelPosition(Hidden, CardNumberField);
export const creditCardInlineLabelTemplate = withLabelPosition(Inline, CardNumberField);

export const maskedInputAboveLabelTemplate = withLabelPosition(Above, MaskedField);
export const maskedInputFloatingLabelTemplate = withLabelPosition(Floating, MaskedField);
export const maskedInputHiddenLabelTemplate = withLabelPosition(Hidden, MaskedField);
export const maskedInputInlineLabelTemplate = withLabelPosition(Inline, MaskedField);

const inlineTemplates = { creditCard: creditCardInlineLabelTemplate, maskedInput: maskedInputInlineLabelTemplate };
const templates = new Map<unknown, typeof inlineTemplates>([
  [Above, { creditCard: creditCardAboveLabelTemplate, maskedInput: maskedInputAboveLabelTemplate }],
  [Floating, { creditCard: creditCardFloatingLabelTemplate, maskedInput: maskedInputFloatingLabelTemplate }],
  [Hidden, { creditCard: creditCardHiddenLabelTemplate, maskedInput: maskedInputHiddenLabelTemplate }],
]);

export const getFieldTemplates = (labelPosition: unknown) => templates.get(labelPosition) ?? inlineTemplates;
