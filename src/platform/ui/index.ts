// What a phone's kit has and the browser's does as well comes straight from it. The rest stands in files beside this
// one, with a twin for the browser where it differs there.

export type * from 'react-native';
export {
  ActivityIndicator,
  Animated,
  Easing,
  LayoutAnimation,
  PanResponder,
  PixelRatio,
  Pressable,
  StatusBar,
  StyleSheet,
  Switch,
  TouchableHighlight,
  TouchableOpacity,
  TouchableWithoutFeedback,
  useWindowDimensions,
  View,
} from 'react-native';
export { AnimatedView, animations } from './AnimatedView';
export { current } from './current';
export { FadeInImage } from './FadeInImage';
export { Image } from './Image';
export { images } from './images';
export { isSecondTap } from './isSecondTap';
export { KeyboardBar, KeyboardRoom, useKeyboardHeight } from './KeyboardRoom';
export { keyboard } from './keyboard';
export { FlatList, SectionList } from './lists';
export { Modal } from './Modal';
export { moveFocus } from './moveFocus';
export { Picker } from './Picker';
export { Popover, PopoverPlacement } from './Popover';
export { keyboardPressProps } from './pressKeys';
export { RefreshControl } from './RefreshControl';
export { createRelay } from './relay';
export { ScrollView } from './ScrollView';
export { Slider } from './Slider';
export {
  type EdgeInsets,
  initialWindowMetrics,
  SafeAreaProvider,
  SafeAreaView,
  useSafeAreaInsets,
} from './safeArea';
export { Text } from './Text';
export { TextInput } from './TextInput';
export type { TextInputProps } from './textInputProps';
export { useArranged } from './useArranged';
export { ZoomView } from './ZoomView';
export { fingersOf } from './zooming';
