import { useEffect, useState } from 'react';
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { stage } from './index';

/** Turns the panel into a popover, which browsers show above everything, including open modals. */
function showAboveModals(view: unknown) {
  const panel = view as HTMLElement | null;
  if (!panel?.showPopover) return;
  panel.popover = 'manual';
  panel.showPopover();
}

/**
 * Shows a button for each event and answer of the simulated services. Opens with Ctrl+Shift+S or by a stage event.
 * @public For `NavigationHost`, which loads the panel with `require`, so `knip` does not see the use.
 */
export function StagePanel() {
  const [isOpen, setOpen] = useState(false);

  useEffect(() => {
    const show = (change: (wasOpen: boolean) => boolean) => {
      require('./allButtons');
      setOpen(change);
    };
    const opened = stage.listen('stage', 'open', () => show(() => true));
    const onKey = (event: KeyboardEvent) => {
      if (event.ctrlKey && event.shiftKey && event.code === 'KeyS') show((wasOpen) => !wasOpen);
    };
    globalThis.document?.addEventListener('keydown', onKey);
    return () => {
      opened.remove();
      globalThis.document?.removeEventListener('keydown', onKey);
    };
  }, []);

  if (!isOpen) return null;
  const kinds = [...new Set(stage.buttons().map(({ kind }) => kind))].sort();
  return (
    <View ref={showAboveModals} role="dialog" aria-label="Stage" style={styles.panel}>
      <View style={styles.head}>
        <Text role="heading" style={styles.title}>
          Stage
        </Text>
        <Pressable role="button" style={styles.button} onPress={() => setOpen(false)}>
          <Text style={styles.label}>Close</Text>
        </Pressable>
      </View>
      <ScrollView contentContainerStyle={styles.list}>
        {kinds.map((kind) => (
          <View key={kind} role="group" aria-label={kind} style={styles.group}>
            <Text role="heading" aria-level={2} style={styles.kind}>
              {kind}
            </Text>
            {stage
              .buttons()
              .filter((button) => button.kind === kind)
              .map(({ label, run }) => (
                <Pressable key={label} role="button" style={styles.button} onPress={run}>
                  <Text style={styles.label}>{label}</Text>
                </Pressable>
              ))}
          </View>
        ))}
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  panel: {
    position: 'absolute',
    top: 0,
    right: 0,
    left: 'auto',
    height: '100%',
    width: 320,
    maxWidth: '90%',
    backgroundColor: '#1F2937',
  },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', padding: 12 },
  title: { fontSize: 17, fontWeight: '700', color: '#FFFFFF' },
  list: { padding: 12, paddingTop: 0, gap: 16 },
  group: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  kind: { width: '100%', fontSize: 13, fontWeight: '700', color: '#D1D5DB' },
  button: { maxWidth: '100%', paddingVertical: 8, paddingHorizontal: 12, borderRadius: 6, backgroundColor: '#374151' },
  label: { fontSize: 13, color: '#FFFFFF' },
});
