import BaseSlider, { type SliderProps } from '@react-native-community/slider';

/** The package's own knows a label on phones by its older name only. */
export function Slider({ 'aria-label': label, ...props }: SliderProps) {
  return <BaseSlider accessibilityLabel={label} {...props} />;
}
