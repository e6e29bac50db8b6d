import { Pressable, StyleSheet, Text } from '@/platform/ui';

export const MenuButton = ({
  label,
  dark = false,
  onPress,
}: {
  label: string;
  dark?: boolean;
  onPress: () => void;
}) => (
  <Pressable role="button" style={[styles.button, dark && styles.dark]} onPress={onPress}>
    <Text style={[styles.label, dark && styles.onDark]}>{label}</Text>
  </Pressable>
);

export const formatJson = (data: unknown) => JSON.stringify(data, null, 2);

export const menuStyles = StyleSheet.create({
  title: { paddingHorizontal: 10, paddingTop: 20, paddingBottom: 8, fontSize: 17, fontWeight: '700' },
  text: { paddingHorizontal: 10, paddingVertical: 4, fontSize: 14, lineHeight: 20 },
  bold: { fontWeight: '700' },
  code: { padding: 10, fontSize: 12, lineHeight: 17 },
});

const styles = StyleSheet.create({
  button: { flex: 1, minHeight: 50, alignItems: 'center', justifyContent: 'center', backgroundColor: '#EEEEEE' },
  dark: { backgroundColor: '#333333' },
  label: { fontSize: 15, color: '#333333' },
  onDark: { color: '#FFFFFF' },
});
