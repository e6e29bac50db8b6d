import memoize from 'lodash/memoize';
import { type ReactNode, useState } from 'react';
import { singleFlight } from '@/core/waiting';
import { translationKeys, useTr } from '@/i18n';
import { type StyleProp, StyleSheet, View, type ViewStyle } from '@/platform/ui';
import { Button, type ButtonProps } from '../../Button';
import { Stepper, type StepperProps } from './Stepper';
import { Swatches, type SwatchesProps } from './Swatches';
import {
  findMatchingVariant,
  getInitialChoice,
  type Product,
  updateChoice,
  updateOptionValue,
  type Variant,
} from './variants';

type CommerceDataSource = { addToCart(variantId: string, quantity: number): Promise<unknown> };

type Props = {
  product: Product;
  commerceDataSource?: CommerceDataSource;
  defaultVariantId?: string;
  /** Called when the button is pressed, with the promise of the request. The caller must handle its rejection. */
  onAddToCart?: (result: Promise<unknown>) => void;
  onChangeOption?: (optionId: string, value: string, variant?: Variant) => void;
  swatchesProps?: Partial<SwatchesProps>;
  stepperProps?: StepperProps;
  buttonProps?: ButtonProps;
  renderStepper?: (setQuantity: (quantity: number) => void) => ReactNode;
  renderButton?: (add: () => void) => ReactNode;
  style?: StyleProp<ViewStyle>;
  swatchesStyle?: StyleProp<ViewStyle>;
  actionBarStyle?: StyleProp<ViewStyle>;
  stepperStyle?: StyleProp<ViewStyle>;
  buttonStyle?: StyleProp<ViewStyle>;
};

/** Returns a function that ignores a second press while the same variant and quantity are being added. */
const createSingleFlightPerChoice = () =>
  memoize((_choice: string) => singleFlight((add: () => Promise<unknown>) => add()));

/** The options of a product, a stepper for the quantity, and the button that adds the product to the bag. */
export function AddToCart(props: Props) {
  const { product, commerceDataSource, defaultVariantId, onAddToCart, stepperProps } = props;
  const tr = useTr();
  const { cart } = translationKeys.keel;
  const [quantity, setQuantity] = useState(stepperProps?.count ?? 1);
  const [choice, setChoice] = useState(() => getInitialChoice(product, defaultVariantId));
  const [offer, setOffer] = useState({ product, defaultVariantId });
  if (offer.product !== product || offer.defaultVariantId !== defaultVariantId) {
    setOffer({ product, defaultVariantId });
    setChoice(updateChoice(choice, offer, { product, defaultVariantId }));
  }

  const choose = (optionId: string, value: string) => {
    const optionValues = updateOptionValue(choice.optionValues, optionId, value);
    const variant = findMatchingVariant(product, optionValues);
    setChoice({ optionValues, variantId: variant?.id });
    props.onChangeOption?.(optionId, value, variant);
  };

  const [singleFlightFor] = useState(createSingleFlightPerChoice);
  const add = () => {
    const { variantId } = choice;
    const result = singleFlightFor(`${quantity} ${variantId}`)(async () => {
      if (!quantity || !variantId || !commerceDataSource) throw new Error(tr.string(cart.error));
      return commerceDataSource.addToCart(variantId, quantity);
    });
    if (onAddToCart) onAddToCart(result);
    else result.catch((error: unknown) => console.error(error));
  };

  return (
    <View style={props.style}>
      {product.options && (
        <View style={props.swatchesStyle}>
          {product.options.map(({ id, name, values = [] }) => (
            <Swatches
              key={`${product.id} ${id}`}
              title={name}
              items={values}
              defaultValue={choice.optionValues.find((option) => option.name === id)?.value}
              onChangeSwatch={(value) => choose(id, value)}
              {...props.swatchesProps}
            />
          ))}
        </View>
      )}
      <View style={[styles.actionBar, props.actionBarStyle]}>
        <View style={[styles.half, props.stepperStyle]}>
          {props.renderStepper ? (
            props.renderStepper(setQuantity)
          ) : (
            <Stepper
              count={1}
              {...stepperProps}
              // The added quantity must be the one that the stepper shows, even if it was typed.
              onChange={(count) => {
                setQuantity(count);
                stepperProps?.onChange?.(count);
              }}
            />
          )}
        </View>
        <View style={[styles.half, props.buttonStyle]}>
          {props.renderButton ? (
            props.renderButton(add)
          ) : (
            <Button title={tr.string(cart.actions.add.actionBtn)} onPress={add} {...props.buttonProps} />
          )}
        </View>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  actionBar: { flexDirection: 'row', alignItems: 'center' },
  half: { flex: 1 },
});
