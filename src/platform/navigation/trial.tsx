import { useEffect, useState } from 'react';
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { stage } from '@/platform/stage';
import { navigation } from './navigation';
import type { ComponentLayout, Options } from './types';

// Test pages on which developers can try out the whole navigation. The stage records all events in sequence.
const recordNote = (text: string) => stage.record('trial', text, []);
const recordOutcome = (command: Promise<unknown>, name: string) =>
  command.then(
    () => recordNote(`${name} settled`),
    () => recordNote(`${name} refused`),
  );

type Props = { componentId: string };

const page = (id: string): ComponentLayout => ({ component: { id, name: 'TrialScreen' } });

const commands: Record<string, (id: string) => Promise<unknown>> = {
  push: (id) => navigation.push(id, page(`${id}+`)),
  pop: (id) => navigation.pop(id),
  'remove the page below': (id) => navigation.pop(id.slice(0, -1)),
  'show a modal': () => navigation.showModal(page('Modal')),
  'show a popup': () => navigation.showModal({ component: { id: 'Popup', name: 'TrialPopup' } }),
  'show a toast': () => navigation.showOverlay({ component: { name: 'TrialToast' } }),
  'dismiss all': () => navigation.dismissAllModals(),
  'start anew': () => navigation.setRoot({ stack: { children: [page('New')] } }),
};

function Buttons({ componentId }: Props) {
  return Object.entries(commands).map(([name, run]) => (
    <Pressable
      key={name}
      role="button"
      style={styles.button}
      onPress={() => void recordOutcome(run(componentId), name)}
    >
      <Text style={styles.label}>{name}</Text>
    </Pressable>
  ));
}

function useMountRecorder(id: string) {
  useEffect(() => {
    recordNote(`mount ${id}`);
    return () => recordNote(`unmount ${id}`);
  }, [id]);
}

function TrialScreen({ componentId }: Props) {
  useMountRecorder(componentId);
  return (
    <ScrollView contentContainerStyle={styles.page}>
      <Buttons componentId={componentId} />
    </ScrollView>
  );
}

function TrialPopup({ componentId }: Props) {
  useMountRecorder(componentId);
  return (
    <View style={styles.below}>
      <View style={styles.sheet}>
        <Text role="heading" style={styles.label}>
          A popup
        </Text>
        <Buttons componentId={componentId} />
      </View>
    </View>
  );
}

function TrialToast({ componentId }: Props) {
  return (
    <Pressable role="button" style={styles.toast} onPress={() => void navigation.dismissOverlay(componentId)}>
      <Text style={styles.toastText}>A toast</Text>
    </Pressable>
  );
}

const EmptyTrialScreen = () => <Text>Blank</Text>;

/** Draws itself 100 times, one update after the other, to measure the speed. */
function CountingTrialScreen({ onEnd }: Props & { onEnd: () => void }) {
  const [count, setCount] = useState(0);
  useEffect(() => {
    if (count < 100) setCount(count + 1);
    else onEnd();
  }, [count, onEnd]);
  return <Text>{count}</Text>;
}

const withoutAnimations: Options = { animations: { push: { enabled: false }, pop: { enabled: false } } };

async function measureSpeed() {
  await navigation.setRoot({ stack: { children: [page('Start')] } });
  const start = performance.now();
  for (let count = 0; count < 100; count++) {
    await navigation.push('Start', { component: { id: 'Next', name: 'EmptyTrialScreen', options: withoutAnimations } });
    await navigation.pop('Next');
  }
  const between = performance.now();
  await new Promise<void>((onEnd) => {
    void navigation.push('Start', {
      component: { name: 'CountingTrialScreen', passProps: { onEnd }, options: withoutAnimations },
    });
  });
  stage.record('trial', 'measured', [between - start, performance.now() - between]);
}

const createTab = (id: string, badge?: string) => ({
  stack: { children: [page(id)], options: { bottomTab: { text: id, testID: id, badge } } },
});

function openTrialPages() {
  navigation.on('command', (name) => recordNote(name));
  navigation.on('tabSelected', ({ selectedTabIndex }) => recordNote(`tab ${selectedTabIndex}`));
  navigation.on('didDisappear', ({ componentId }) => recordNote(`- ${componentId}`));
  navigation.on('didAppear', ({ componentId }) => recordNote(`+ ${componentId}`));
  navigation.on('modalDismissed', ({ componentId }) => recordNote(`dismissed ${componentId}`));
  void navigation.setRoot({ bottomTabs: { children: [createTab('Shop'), createTab('Bag', '3')] } });
}

const popupOptions: Options = {
  modalPresentationStyle: 'overCurrentContext',
  layout: { componentBackgroundColor: '#00000080' },
  animations: { showModal: { enabled: false }, dismissModal: { enabled: false } },
};

navigation.register('TrialScreen', () => ({
  component: TrialScreen,
  options: ({ componentId }) => ({ topBar: { title: { text: componentId } } }),
}));
navigation.register('Gallery', () => ({
  component: (require('@/platform/gallery/Gallery') as typeof import('@/platform/gallery/Gallery')).Gallery,
  options: { topBar: { title: { text: 'Gallery' } } },
}));
navigation.register('TrialPopup', () => ({ component: TrialPopup, options: popupOptions }));
navigation.register('TrialToast', () => ({ component: TrialToast }));
navigation.register('EmptyTrialScreen', () => ({ component: EmptyTrialScreen }));
navigation.register('CountingTrialScreen', () => ({ component: CountingTrialScreen }));

stage.addButton('navigation', 'Walk through the trial pages', openTrialPages);
stage.addButton('ui', 'Open the gallery', () => void navigation.showModal({ component: { name: 'Gallery' } }));
stage.addButton('navigation', 'Measure a hundred pushes and pops', () => void measureSpeed());

const styles = StyleSheet.create({
  page: { padding: 16, gap: 8 },
  below: { flex: 1, justifyContent: 'flex-end' },
  sheet: { padding: 16, gap: 8, borderTopLeftRadius: 16, borderTopRightRadius: 16, backgroundColor: '#FFFFFF' },
  button: {
    minHeight: 44,
    justifyContent: 'center',
    paddingHorizontal: 16,
    borderRadius: 8,
    backgroundColor: '#F2F2F2',
  },
  label: { fontSize: 15, color: '#333333' },
  toast: {
    position: 'absolute',
    right: 16,
    top: 4,
    left: 16,
    padding: 16,
    borderRadius: 8,
    backgroundColor: '#333333',
  },
  toastText: { fontSize: 15, color: '#FFFFFF' },
});
