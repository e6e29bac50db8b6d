import { env } from '@/env';
import { StyleSheet, Text, View } from '@/platform/ui';

const editions = { vka: 'Americas', vke: 'Europe', merak: 'Asia' };

export function App() {
  const { regionCode, version } = env.app;
  return (
    <View role="main" style={styles.page}>
      <Text role="heading" style={styles.brand}>
        Vell’s
      </Text>
      <Text style={styles.edition}>{editions[regionCode]}</Text>
      <Text style={styles.version}>{version}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: '#fff' },
  brand: { fontSize: 44, fontWeight: '700', letterSpacing: -1, color: '#1a1a1a' },
  edition: { marginTop: 8, fontSize: 17, color: '#1a1a1a' },
  version: { marginTop: 4, fontSize: 13, color: '#6b6b6b' },
});
