import BaseSlider, { type SliderProps } from '@react-native-community/slider';

/** On phones, the package's slider ignores `aria-label` and needs the older `accessibilityLabel`. */
export function Slider({ 'aria-label': label, ...props }: SliderProps) {
  return <BaseSlider accessibilityLabel={label} {...props} />;
}
