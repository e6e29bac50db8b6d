import { useState } from 'react';
import type { Drawing } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { Image, StyleSheet, Text, View } from '@/platform/ui';
import { automation, format } from '@/ui/automation';
import { Touchable } from '@/ui/controls';

const ids = automation.id.GoldLoopBenefitsScreen;

type Props = {
  heading: string;
  subHeading: string;
  index: number;
  imageUrl?: string;
  /** In place of a picture. */
  svgIcon?: Drawing;
  hyperLinkText?: string;
  goToLink?: () => void;
};

function Picture({ url, index }: { url?: string; index: number }) {
  const tr = useTr();
  const [hasFailed, setHasFailed] = useState(false);
  return url && !hasFailed ? (
    <Image
      source={{ uri: url }}
      accessible={false}
      style={styles.picture}
      testID={format(ids.BenefitImage, { index })}
      onError={() => setHasFailed(true)}
    />
  ) : (
    <View style={[styles.picture, styles.missing]}>
      <Text style={styles.error}>{tr.string(trKeys.Order.ORDER_IMAGE_ERROR)}</Text>
    </View>
  );
}

/** A picture, and beside it what it promises. */
export function ImagePanel({ heading, subHeading, index, svgIcon: Icon, imageUrl, hyperLinkText, goToLink }: Props) {
  return (
    <View style={styles.row} testID={format(ids.StaticBenefit, { index })}>
      {Icon ? <Icon aria-hidden /> : <Picture url={imageUrl} index={index} />}
      <View style={styles.texts}>
        <Text style={typography.header4} testID={format(ids.BenefitHeading, { index })}>
          {heading}
        </Text>
        <Text style={typography.meta} testID={format(ids.BenefitSubHeading, { index })}>
          {subHeading}
        </Text>
        {Boolean(hyperLinkText) && (
          <Touchable
            role="link"
            hitSlop={12}
            aria-label={`${hyperLinkText}, ${heading}`}
            testID={format(ids.BenefitDetailsLink, { index })}
            style={styles.link}
            onPress={goToLink}
          >
            <Text style={styles.linkText}>{hyperLinkText}</Text>
          </Touchable>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 18, marginBottom: 8, backgroundColor: palette.white },
  picture: { width: 70, height: 88 },
  missing: { alignItems: 'center', justifyContent: 'center', backgroundColor: palette.errorGrey },
  error: { ...typography.meta, fontSize: 8, lineHeight: 10, textAlign: 'center' },
  texts: { flex: 1, gap: 8 },
  link: { alignSelf: 'flex-start' },
  linkText: { ...typography.meta, textDecorationLine: 'underline' },
});
