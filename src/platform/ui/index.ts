// Components that are the same on phones and in browsers come directly from React Native. The others have files in this
// folder, with a `.web` version if the browser differs.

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
export { FadeInImage } from './FadeInImage';
export { Image } from './Image';
export { images } from './images';
export { isRepeatedTap } from './isRepeatedTap';
export { KeyboardAvoidingArea, KeyboardBar, useKeyboardHeight } from './KeyboardAvoidingArea';
export { keyboard } from './keyboard';
export { createLatestHandlers } from './latestHandlers';
export { FlatList, SectionList } from './lists';
export { Modal } from './Modal';
export { moveFocus } from './moveFocus';
export { Picker } from './Picker';
export { Popover, PopoverPlacement } from './Popover';
export { keyboardPressProps } from './pressKeys';
export { RefreshControl } from './RefreshControl';
export { ScrollView } from './ScrollView';
export { Slider } from './Slider';
export {
  type EdgeInsets,
  initialWindowMetrics,
  SafeAreaProvider,
  SafeAreaView,
  useSafeAreaInsets,
} from './safeArea';
export { selectedProps } from './selectedProps';
export { Text } from './Text';
export { TextInput } from './TextInput';
export type { TextInputProps } from './textInputProps';
export { useFormattedInput } from './useFormattedInput';
export { ZoomView } from './ZoomView';
export { measureFingers } from './zooming';
