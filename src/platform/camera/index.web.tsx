import { useEffect, useEffectEvent, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { stage } from '@/platform/stage';
import { TextInput } from '@/platform/ui';
import type { BarcodeScannerProps } from './types';

/** In the browser, developers type the code instead of scanning it. */
export function BarcodeScanner({ active, onRead }: BarcodeScannerProps) {
  const [code, setCode] = useState('');
  const reportCode = useEffectEvent((data: string) => {
    if (active && data) onRead({ data });
  });
  useEffect(() => {
    const sub = stage.listen<string>('camera', 'read', (data) => reportCode(data));
    return () => sub.remove();
  }, []);
  const submit = () => {
    if (active && code) onRead({ data: code });
  };
  return (
    <View style={styles.panel}>
      <Text style={styles.text}>There is no camera here. Type the code that it would read.</Text>
      <TextInput
        accessibilityLabel="Code"
        style={styles.input}
        value={code}
        onChangeText={setCode}
        onSubmitEditing={submit}
      />
      <Pressable role="button" disabled={!active} onPress={submit} style={styles.button}>
        <Text>Read code</Text>
      </Pressable>
    </View>
  );
}

stage.addButton('camera', 'A code is read …', () => {
  const code = globalThis.prompt('Code');
  if (code) stage.emit('camera', 'read', code);
});

const styles = StyleSheet.create({
  panel: { flex: 1, gap: 16, padding: 24, alignItems: 'center', justifyContent: 'center', backgroundColor: '#222222' },
  text: { color: '#FFFFFF', textAlign: 'center' },
  input: { width: 240, padding: 12, fontSize: 16, backgroundColor: '#FFFFFF' },
  button: { paddingVertical: 12, paddingHorizontal: 24, backgroundColor: '#FFFFFF' },
});
