import type { ReactNode } from 'react';
import { palette } from '@/design/theme';
import { Image, type ImageSourcePropType, type StyleProp, StyleSheet, View, type ViewStyle } from '@/platform/ui';
import { Barcode } from '@/ui/barcode';
import type { MemberCode } from './useMemberCode';

const cardHeight = 216;
/**
 * The width on the largest phones. On a wider card, the golden lines of the enlarged background image would cross the
 * member's number.
 */
export const maxCardWidth = 416;
const stripWidth = 80;
/** The barcode is turned by 90 degrees and runs along the edge of the card, with a margin of 8 points at both ends. */
const barcodeLength = cardHeight - 16;

type Props = {
  /** Describes the card to screen readers. */
  label: string;
  /** Shown as a barcode at the card's edge if there is no `memberCode`. */
  barcodeValue?: string;
  memberCode?: MemberCode;
  backgroundImageSource?: ImageSourcePropType;
  containerStyle?: StyleProp<ViewStyle>;
  automationId?: string;
  children: ReactNode;
};

const BarcodeStrip = ({ children }: { children: ReactNode }) => (
  <View style={styles.strip}>
    <View style={styles.turned}>{children}</View>
  </View>
);

function TillCode({ memberCode, barcodeValue }: Pick<Props, 'memberCode' | 'barcodeValue'>) {
  if (!memberCode)
    return barcodeValue ? (
      <BarcodeStrip>
        <Barcode value={barcodeValue} height={40} maxWidth={barcodeLength} />
      </BarcodeStrip>
    ) : null;
  const { kind, picture } = memberCode;
  if (!picture) return null;
  const source = { uri: picture };
  if (kind === 'EMAIL')
    return (
      <View style={styles.square}>
        <Image source={source} accessibilityIgnoresInvertColors style={styles.squarePicture} />
      </View>
    );
  return kind === 'CRM_ID' ? (
    <BarcodeStrip>
      <Image source={source} resizeMode="stretch" accessibilityIgnoresInvertColors style={styles.barsPicture} />
    </BarcodeStrip>
  ) : null;
}

/** The layout of member cards and vouchers: a picture with text on it, and on the right a code that the till scans. */
export const BackgroundBarcodeCard = ({ label, containerStyle, automationId, children, ...card }: Props) => (
  <View accessible role="img" aria-label={label} testID={automationId} style={[styles.card, containerStyle]}>
    {card.backgroundImageSource !== undefined && (
      <Image source={card.backgroundImageSource} resizeMode="cover" accessible={false} style={styles.background} />
    )}
    <View style={styles.content}>{children}</View>
    <TillCode {...card} />
  </View>
);

const styles = StyleSheet.create({
  card: {
    width: '100%',
    maxWidth: maxCardWidth,
    alignSelf: 'center',
    minHeight: cardHeight,
    flexDirection: 'row',
    overflow: 'hidden',
    borderRadius: 8,
    backgroundColor: 'rgb(156, 156, 156)',
    boxShadow: '3px 3px 5px rgba(0, 0, 0, 0.2)',
  },
  background: { position: 'absolute', width: '100%', height: '100%' },
  content: { flex: 1 },
  strip: { width: stripWidth, alignItems: 'center', justifyContent: 'center', backgroundColor: palette.white },
  turned: {
    width: barcodeLength,
    flexShrink: 0,
    alignItems: 'center',
    transform: [{ rotate: '90deg' }],
  },
  barsPicture: { width: barcodeLength, height: 35 },
  square: {
    position: 'absolute',
    right: 15,
    bottom: 15,
    overflow: 'hidden',
    borderRadius: 8,
    backgroundColor: palette.white,
  },
  squarePicture: { width: 85, height: 85 },
});
