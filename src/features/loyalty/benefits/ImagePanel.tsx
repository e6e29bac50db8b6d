import type { Drawing } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { RemoteImage } from '@/features/orders';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { automation, format } from '@/ui/automation';
import { Touchable } from '@/ui/controls';

const testIds = automation.id.GoldLoopBenefitsScreen;

type Props = {
  heading: string;
  subHeading: string;
  index: number;
  imageUrl?: string;
  /** Shown instead of the image from `imageUrl`. */
  svgIcon?: Drawing;
  hyperLinkText?: string;
  goToLink?: () => void;
};

/** A picture with a heading and a text beside it. */
export function ImagePanel({ heading, subHeading, index, svgIcon: Icon, imageUrl, hyperLinkText, goToLink }: Props) {
  const tr = useTr();
  return (
    <View style={styles.row} testID={format(testIds.StaticBenefit, { index })}>
      {Icon ? (
        <Icon aria-hidden />
      ) : (
        <RemoteImage
          imageUrl={imageUrl}
          errorText={tr.string(trKeys.Order.ORDER_IMAGE_ERROR)}
          imageStyle={styles.picture}
          isCropped
          automationId={format(testIds.BenefitImage, { index })}
        />
      )}
      <View style={styles.texts}>
        <Text style={typography.header4} testID={format(testIds.BenefitHeading, { index })}>
          {heading}
        </Text>
        <Text style={typography.meta} testID={format(testIds.BenefitSubHeading, { index })}>
          {subHeading}
        </Text>
        {Boolean(hyperLinkText) && (
          <Touchable
            role="link"
            hitSlop={12}
            aria-label={`${hyperLinkText}, ${heading}`}
            testID={format(testIds.BenefitDetailsLink, { index })}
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
  texts: { flex: 1, gap: 8 },
  link: { alignSelf: 'flex-start' },
  linkText: { ...typography.meta, textDecorationLine: 'underline' },
});
