import { useEffect, useState } from 'react';
import { ignore } from '@/core/ignore';
import { translationKeys, useTr } from '@/i18n';
import { Image, images, type StyleProp, StyleSheet, Text, View, type ViewStyle } from '@/platform/ui';

export type SyndicationSource = { LogoImageUrl?: string; Name?: string };

type Props = { source: SyndicationSource; rowStyle?: StyleProp<ViewStyle> };

/** Shows on which site a review was originally published. */
export function SyndicationIndicator({ source: { LogoImageUrl: uri = '', Name: site = '' }, rowStyle }: Props) {
  const tr = useTr();
  const [size, setSize] = useState<{ width: number; height: number }>();
  useEffect(() => {
    images.size(uri).then((natural) => setSize((currentSize) => currentSize ?? natural), ignore);
  }, [uri]);
  return (
    <View style={[styles.row, rowStyle]}>
      <Image accessibilityLabel={`${site} logo`} source={{ uri }} style={[styles.logo, size]} />
      <Text style={styles.label}>{tr.string(translationKeys.keel.reviews.syndicatedLabel, { site })}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', paddingBottom: 20 },
  logo: { marginRight: 6 },
  label: { alignSelf: 'center', color: '#767676', fontSize: 13 },
});
