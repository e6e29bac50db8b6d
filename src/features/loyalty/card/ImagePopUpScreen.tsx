import { palette, typography } from '@/design/theme';
import { trKeys } from '@/i18n';
import { QrCode } from '@/platform/drawing';
import { ScrollView, StyleSheet, Text, useWindowDimensions, View } from '@/platform/ui';
import { useFullBrightness } from '@/ui/barcode';
import { ScreenTheme, ScreenWrapper, type StyledScreenProps, withScreenStyle } from '@/ui/screen';

type Props = StyledScreenProps & { uid?: string; firstName?: string; lastName?: string };

function ImagePopUp({ uid = '', firstName = '', lastName = '' }: Props) {
  const { width } = useWindowDimensions();
  useFullBrightness('Error fetching current brightness in <ImagePopUp />');
  return (
    <ScreenWrapper style={styles.page}>
      <ScrollView contentContainerStyle={styles.content}>
        <Text numberOfLines={2} style={styles.name}>
          {`${firstName} ${lastName}`.toUpperCase()}
        </Text>
        <View role="img" accessible aria-label={`ID: ${uid}`} style={styles.code}>
          <QrCode value={uid} size={Math.min(width - 60, 320)} />
        </View>
        <Text style={styles.id}>{`ID: ${uid}`}</Text>
      </ScrollView>
    </ScreenWrapper>
  );
}

/** Shows the member's code large and bright, for the scanner at the till. */
export const ImagePopUpScreen = withScreenStyle(ImagePopUp, {
  theme: ScreenTheme.dark,
  headerTitleScreen: trKeys.Profile.QR_HEADER,
  style: { backgroundColor: palette.blue },
});

const styles = StyleSheet.create({
  page: { backgroundColor: palette.blue },
  content: { alignItems: 'center', paddingTop: 60, paddingHorizontal: 30, paddingBottom: 40, gap: 20 },
  name: { ...typography.header1, textAlign: 'center', color: palette.white, paddingTop: 4, marginTop: -4 },
  code: { overflow: 'hidden', borderRadius: 10, backgroundColor: palette.white },
  id: { ...typography.header5, fontSize: 20, textAlign: 'center', color: palette.white },
});
