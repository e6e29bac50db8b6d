import { StyleSheet, Text, View } from '@/platform/ui';

/** Shown if the build lacks required settings. In English only, because translations may not work without settings. */
export function EnvNotReadyScreen() {
  return (
    <View role="main" style={styles.page}>
      <Text role="heading" style={styles.title}>
        Environment Error.
      </Text>
      <Text style={styles.text}>Authorization is unavailable. Please try again in a few minutes.</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 10, backgroundColor: '#FFFFFF' },
  title: { fontSize: 24, fontWeight: '700', color: '#333333' },
  text: { marginTop: 8, fontSize: 15, textAlign: 'center', color: '#6E6E6E' },
});
