import BaseSlider, { type SliderProps } from '@react-native-community/slider';

/** On phones, the package's slider supports only the older name of this property. */
export function Slider({ 'aria-label': label, ...props }: SliderProps) {
  return <BaseSlider accessibilityLabel={label} {...props} />;
}
