import { type BarcodeType, CameraView } from 'expo-camera';
import { StyleSheet, View } from 'react-native';
import type { BarcodeScannerProps } from './types';

const barcodeTypes: BarcodeType[] = ['ean13', 'ean8', 'upc_a', 'upc_e', 'code128', 'qr'];

export function BarcodeScanner({ active, onRead }: BarcodeScannerProps) {
  return (
    <View style={styles.scanner}>
      <CameraView
        style={StyleSheet.absoluteFill}
        facing="back"
        barcodeScannerSettings={{ barcodeTypes }}
        onBarcodeScanned={active ? ({ data }) => onRead({ data }) : undefined}
      />
      <View style={styles.frame} />
    </View>
  );
}

const styles = StyleSheet.create({
  scanner: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  frame: { width: '75%', aspectRatio: 1.4, borderWidth: 2, borderColor: '#FFFFFF', borderRadius: 12 },
});
