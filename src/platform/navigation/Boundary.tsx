import { Component, type ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';

/** What fails while it is drawn takes nothing else with it. Only a class can catch that. */
export class Boundary extends Component<{ children: ReactNode; isQuiet?: boolean }, { hasFailed: boolean }> {
  override state = { hasFailed: false };

  static getDerivedStateFromError() {
    return { hasFailed: true };
  }

  override render() {
    const { children, isQuiet } = this.props;
    if (!this.state.hasFailed) return children;
    if (isQuiet) return null;
    return (
      <View style={styles.page}>
        <Text style={styles.text}>Something went wrong.</Text>
        <Pressable role="button" style={styles.button} onPress={() => this.setState({ hasFailed: false })}>
          <Text style={styles.label}>Try again</Text>
        </Pressable>
      </View>
    );
  }
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 24, backgroundColor: '#FFFFFF' },
  text: { fontSize: 17, color: '#333333' },
  button: { marginTop: 16, paddingVertical: 12, paddingHorizontal: 24, borderRadius: 24, backgroundColor: '#333333' },
  label: { fontSize: 15, fontWeight: '600', color: '#FFFFFF' },
});
