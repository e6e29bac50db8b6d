import { useState } from 'react';
import { Image } from 'react-native';

type Props = { src?: string; alt?: string; width?: string; height?: string };

/** An image in HTML. It has the size from the markup, or fills the available width. */
export function HtmlImage({ src, alt, width, height }: Props) {
  const [ratio, setRatio] = useState(1);
  if (!src) return null;
  const [w, h] = [width, height].map((size) => Number.parseFloat(size ?? '') || undefined);
  return (
    <Image
      source={{ uri: src }}
      accessibilityLabel={alt}
      style={w && h ? { width: w, height: h } : { width: w ?? '100%', aspectRatio: ratio }}
      onLoad={({ nativeEvent }) => {
        const { width, height } = nativeEvent.source;
        if (width && height) setRatio(width / height);
      }}
    />
  );
}
