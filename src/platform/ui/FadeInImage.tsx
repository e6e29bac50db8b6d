import { useState } from 'react';
import { Animated, type ImageProps } from 'react-native';
import { withRetries } from './Image';

function FadingImage({ style, onLoad, ...props }: ImageProps) {
  const [opacity] = useState(() => new Animated.Value(0));
  return (
    <Animated.Image
      {...props}
      style={[style, { opacity }]}
      onLoad={(event) => {
        Animated.timing(opacity, { toValue: 1, duration: 300, useNativeDriver: true }).start();
        onLoad?.(event);
      }}
    />
  );
}

/** An image that fades in when it is loaded. */
export const FadeInImage = withRetries(FadingImage);
