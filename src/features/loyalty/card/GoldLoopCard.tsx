import { navShowModal } from '@/core/navigation';
import { imgRes, SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { QrCode } from '@/platform/drawing';
import { Image, StyleSheet, Text, View } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { Touchable } from '@/ui/controls';
import { trackQRclick } from '../analytics';
import { maxCardWidth } from './BackgroundBarcodeCard';

const testIds = automation.id.ProfileScreen;
const { Profile } = trKeys;

/** The loyalty card in the Americas and India. A tap enlarges the QR code, so that the till can scan it. */
export function GoldLoopCard() {
  const tr = useTr();
  const { uid = '', firstName, lastName } = useAppSelector(({ user }) => user.data);

  function enlarge() {
    trackQRclick();
    navShowModal({ name: 'ImagePopUpScreen', passProps: { uid, firstName, lastName } }).catch(() => {});
  }

  return (
    <View style={styles.outer} testID={testIds.VKAGoldLoopCard}>
      <View style={styles.band} />
      <View style={styles.card}>
        <Image
          source={imgRes.goldLoopCardBackground}
          resizeMode="cover"
          accessible={false}
          style={styles.background}
          testID={testIds.GoldLoopBackgroundImage}
        />
        <SvgRes.GoldLoopVerticalWhite
          aria-hidden
          width={90}
          height={90}
          style={styles.logo}
          testID={testIds.GoldLoopLogo}
        />
        <Touchable
          role="button"
          aria-label={`${tr.string(Profile.QR_TEXT)}, ${tr.string(Profile.MEMBER_ID)}`}
          style={styles.code}
          testID={testIds.QrCodeImage}
          onPress={enlarge}
        >
          <View style={styles.ground}>
            <QrCode value={uid} size={120} />
            <Text style={styles.hint} testID={testIds.ORCodeText}>
              {tr.string(Profile.QR_TEXT)}
            </Text>
          </View>
        </Touchable>
        <Text numberOfLines={1} style={styles.id} testID={testIds.GoldLoopUserID}>
          {`${tr.withColon(tr.string(Profile.ID))} ${uid}`}
        </Text>
      </View>
    </View>
  );
}

const whiteText = { ...typography.meta, color: palette.white } as const;

const styles = StyleSheet.create({
  outer: { paddingHorizontal: 18 },
  /** Continues the blue header behind the upper part of the card. */
  band: { position: 'absolute', top: 0, left: 0, right: 0, height: 100, backgroundColor: palette.blue },
  card: {
    width: '100%',
    maxWidth: maxCardWidth,
    alignSelf: 'center',
    minHeight: 210,
    justifyContent: 'space-between',
    gap: 8,
    padding: 16,
    overflow: 'hidden',
    borderRadius: 10,
    backgroundColor: palette.blue,
    boxShadow: '0px 8px 10px rgba(0, 0, 0, 0.15)',
  },
  background: { ...StyleSheet.absoluteFill, width: '100%', height: '100%' },
  // The logo's image has an empty margin of 15 points. This position aligns the visible logo with the text below, and
  // keeps it above the loops in the background image.
  logo: { position: 'absolute', left: 10, bottom: 58 },
  id: { ...whiteText, marginHorizontal: 9 },
  code: { alignSelf: 'flex-end' },
  ground: {
    alignItems: 'center',
    paddingBottom: 8,
    overflow: 'hidden',
    borderRadius: 10,
    backgroundColor: palette.white,
  },
  hint: { ...typography.meta, marginHorizontal: 8 },
});
