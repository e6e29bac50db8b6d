import { useState } from 'react';
import { palette } from '@/design/theme';
import { Image, type ImageStyle, StyleSheet, Text, View, type ViewStyle } from '@/platform/ui';
import { securePage } from '../open';

type Props = {
  /** Of several, the first one. */
  imageUrl?: string | string[];
  /** Stands in place of a picture that is missing. */
  errorText: string;
  imageStyle: ViewStyle & ImageStyle;
  /** Fills its frame, for pictures that may lose an edge. */
  isCropped?: boolean;
  automationId?: string;
};

/** A product's picture, or in its place that there is none. One that comes late after all is shown. */
export function RemoteImage({ imageUrl, errorText, imageStyle, isCropped = false, automationId }: Props) {
  const uri = securePage([imageUrl].flat()[0]);
  const [failed, setFailed] = useState<string>();
  const isMissing = !uri || failed === uri;
  return (
    <View style={[styles.frame, imageStyle, isMissing && styles.missing]}>
      {isMissing && <Text style={styles.text}>{errorText}</Text>}
      {uri && (
        <Image
          source={{ uri }}
          resizeMode={isCropped ? 'cover' : 'contain'}
          accessible={false}
          accessibilityIgnoresInvertColors
          style={StyleSheet.absoluteFill}
          testID={automationId}
          onLoad={() => setFailed(undefined)}
          onError={() => setFailed(uri)}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
  missing: { backgroundColor: palette.errorGrey },
  text: { fontSize: 8, lineHeight: 10, letterSpacing: 0.67, textAlign: 'center' },
});
