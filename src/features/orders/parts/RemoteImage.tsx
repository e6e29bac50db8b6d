import { useState } from 'react';
import { palette } from '@/design/theme';
import { Image, type ImageStyle, StyleSheet, Text, View, type ViewStyle } from '@/platform/ui';
import { toSecureUrl } from '../navigation';

type Props = {
  /** If there are several URLs, the picture at the first one is shown. */
  imageUrl?: string | string[];
  /** Shown instead of a missing picture. */
  errorText: string;
  imageStyle: ViewStyle & ImageStyle;
  /** Fills the whole frame, even if this cuts off the edges of the picture. */
  isCropped?: boolean;
  automationId?: string;
};

/**
 * Shows the picture of a product, or `errorText` if it cannot be loaded. If the picture still arrives later, it
 * replaces the text.
 */
export function RemoteImage({ imageUrl, errorText, imageStyle, isCropped = false, automationId }: Props) {
  const uri = toSecureUrl([imageUrl].flat()[0]);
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
