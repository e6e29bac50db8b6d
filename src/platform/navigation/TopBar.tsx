import ChevronLeft from 'lucide-react-native/icons/chevron-left';
import { Image, Pressable, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { sendEvent } from './listeners';
import { navigation } from './navigation';
import type { Options, TopBarButton } from './types';

type Props = { componentId: string; options: NonNullable<Options['topBar']>; canGoBack: boolean };

export function TopBar({ componentId, options, canGoBack }: Props) {
  const { top } = useSafeAreaInsets();
  const { title, drawBehind, leftButtons = [], rightButtons = [] } = options;
  const press = (buttonId: string) => sendEvent('buttonPressed', { componentId, buttonId });
  return (
    <View style={[styles.bar, { paddingTop: top }, drawBehind && styles.floating]}>
      <View style={styles.side}>
        {canGoBack && leftButtons.length === 0 && (
          <Pressable
            role="button"
            aria-label="Back"
            style={styles.button}
            onPress={() => void navigation.pop(componentId).catch(() => {})}
          >
            <ChevronLeft />
          </Pressable>
        )}
        {leftButtons.map((button) => (
          <BarButton key={button.id} button={button} onPress={press} />
        ))}
      </View>
      <Text role="heading" numberOfLines={1} style={[styles.title, title?.alignment === 'fill' && styles.filling]}>
        {title?.text}
      </Text>
      <View style={[styles.side, styles.right]}>
        {rightButtons.map((button) => (
          <BarButton key={button.id} button={button} onPress={press} />
        ))}
      </View>
    </View>
  );
}

function BarButton({ button, onPress }: { button: TopBarButton; onPress: (id: string) => void }) {
  const { id, text, icon } = button;
  return (
    <Pressable role="button" aria-label={text ?? id} testID={id} style={styles.button} onPress={() => onPress(id)}>
      {icon ? <Image source={icon} style={styles.icon} /> : <Text style={styles.text}>{text ?? id}</Text>}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: '#FFFFFF',
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderColor: '#D9D9D9',
  },
  floating: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    zIndex: 1,
    backgroundColor: 'transparent',
    borderBottomWidth: 0,
  },
  side: { flexGrow: 1, flexBasis: 0, minHeight: 52, flexDirection: 'row', alignItems: 'center' },
  right: { justifyContent: 'flex-end' },
  title: { flexShrink: 1, fontSize: 17, fontWeight: '600', textAlign: 'center', color: '#333333' },
  filling: { flexGrow: 4, textAlign: 'left' },
  button: { minWidth: 48, minHeight: 48, alignItems: 'center', justifyContent: 'center', paddingHorizontal: 12 },
  icon: { width: 24, height: 24 },
  text: { fontSize: 15, fontWeight: '600', color: '#333333' },
});
