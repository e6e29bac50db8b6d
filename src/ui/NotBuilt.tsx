import { palette, typography } from '@/design/theme';
import { StyleSheet, Text, View } from '@/platform/ui';

/** Stands where a part of the app is still missing. Remove when the last feature is there. */
export const NotBuilt = ({ name }: { name: string }) =>
  __DEV__ || process.env.EXPO_PUBLIC_STAGE === '1' ? (
    <View style={styles.page}>
      <Text role="heading" style={typography.header3}>
        {name}
      </Text>
      <Text style={styles.text}>Not built yet</Text>
    </View>
  ) : null;

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 24, backgroundColor: palette.white },
  text: { ...typography.meta, marginTop: 8, color: palette.grey },
});
