import { env } from '@/env';
import { StyleSheet, Text, View } from '@/platform/ui';
import { EnvNotReadyScreen } from './EnvNotReadyScreen';

const editions = { vka: 'Americas', vke: 'Europe', merak: 'Asia' };

export function App() {
  const { isEnvReady, regionCode, version } = env.app;
  if (!isEnvReady) return <EnvNotReadyScreen />;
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
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: '#FFFFFF' },
  brand: { fontSize: 44, fontWeight: '700', letterSpacing: -1, color: '#142C57' },
  edition: { marginTop: 8, fontSize: 17, color: '#333333' },
  version: { marginTop: 4, fontSize: 13, color: '#6E6E6E' },
});
