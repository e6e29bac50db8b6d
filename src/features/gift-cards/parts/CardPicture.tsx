import type { ReactNode } from 'react';
import { palette, typography } from '@/design/theme';
import { Image, ScrollView, StyleSheet, Text, View } from '@/platform/ui';

type Props = {
  picture?: { url?: string; altText?: string };
  name: string;
  /** Small pictures of the available designs. */
  designs: ReactNode;
  ids: { picture: string; name: string };
};

export const CardPicture = ({ picture, name, designs, ids }: Props) => (
  <>
    {Boolean(picture?.url) && (
      <Image
        source={{ uri: picture?.url }}
        resizeMode="cover"
        role="img"
        aria-label={picture?.altText}
        style={styles.picture}
        testID={ids.picture}
      />
    )}
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      style={styles.strip}
      contentContainerStyle={styles.designs}
    >
      {designs}
    </ScrollView>
    <View style={styles.title}>
      <Text role="heading" aria-level={2} style={typography.header3} testID={ids.name}>
        {name.toUpperCase()}
      </Text>
    </View>
  </>
);

export const designStyles = StyleSheet.create({
  box: { width: 60, height: 48, borderWidth: 1, borderColor: palette.transparent, borderRadius: 2 },
  outlined: { borderColor: palette.outlinedGrey },
  chosen: { borderColor: palette.black },
  picture: { width: '100%', height: '100%' },
});

const styles = StyleSheet.create({
  picture: { width: '100%', height: 440, backgroundColor: palette.lightGrey },
  strip: { flexGrow: 0 },
  designs: { gap: 12, paddingHorizontal: 24, paddingTop: 16 },
  title: { paddingHorizontal: 24, paddingTop: 16 },
});
