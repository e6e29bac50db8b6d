import { useState } from 'react';
import { alert } from '@/platform/dialogs';
import { stage } from '@/platform/stage';
import {
  AnimatedView,
  animations,
  FlatList,
  KeyboardBar,
  Modal,
  Popover,
  PopoverPlacement,
  Pressable,
  ScrollView,
  StyleSheet,
  Text,
  TextInput,
  View,
  ZoomView,
} from '@/platform/ui';

/** Adds an event of a demonstration to the calls that the stage records, so that tests and developers can read it. */
export const recordEvent = (event: string, ...args: unknown[]) => stage.record('gallery', event, args);

type ScrollPositionEvent = { nativeEvent: { contentOffset: { x: number; y: number } } };
const scrollPositionOf = ({ nativeEvent: { contentOffset } }: ScrollPositionEvent) =>
  Math.round(contentOffset.x || contentOffset.y);

export function PagerDemo() {
  return (
    <ScrollView
      testID="pager"
      horizontal
      pagingEnabled
      style={styles.pager}
      onScrollBeginDrag={(event) => recordEvent('begin drag', scrollPositionOf(event))}
      onScrollEndDrag={() => recordEvent('end drag')}
      onMomentumScrollEnd={(event) => recordEvent('rest', scrollPositionOf(event))}
    >
      {['#F3C9C9', '#C9F3D2', '#C9D4F3'].map((color) => (
        <View key={color} style={[styles.page, { backgroundColor: color }]} />
      ))}
    </ScrollView>
  );
}

export function LongListDemo() {
  const [round, setRound] = useState(1);
  return (
    <>
      <Pressable role="button" onPress={() => setRound(round + 1)}>
        <Text>Next round</Text>
      </Pressable>
      <FlatList
        testID="list"
        style={styles.list}
        data={Array.from({ length: 1000 }, (_, row) => `Row ${row}`)}
        keyExtractor={(row) => row}
        getItemLayout={(_, index) => ({ length: 40, offset: 40 * index, index })}
        snapToInterval={40}
        refreshing={false}
        onRefresh={() => recordEvent('refresh')}
        renderItem={({ item }) => <Text style={styles.row}>{item}</Text>}
        onViewableItemsChanged={({ viewableItems }) => recordEvent('in view', round, viewableItems[0]?.item)}
        onMomentumScrollEnd={(event) => recordEvent('rest', scrollPositionOf(event))}
      />
    </>
  );
}

export function TextLinesDemo() {
  const [lines, setLines] = useState(0);
  return (
    <>
      <Text style={styles.narrow} onTextLayout={({ nativeEvent }) => setLines(nativeEvent.lines.length)}>
        These words stand in a column so narrow that they <Text style={styles.strong}>must take several</Text> lines.
      </Text>
      <Text>{`${lines} lines`}</Text>
    </>
  );
}

export function TextInputDemo() {
  const [name, setName] = useState('');
  const [isFocused, setIsFocused] = useState(false);
  return (
    <>
      <TextInput
        accessibilityLabel="Name"
        style={styles.input}
        value={name}
        onChangeText={setName}
        onFocus={() => setIsFocused(true)}
        onBlur={() => setIsFocused(false)}
        onEndEditing={({ nativeEvent }) => recordEvent('end editing', nativeEvent.text)}
      />
      {isFocused && (
        <KeyboardBar>
          <Text style={styles.bar}>Bar on the keyboard</Text>
        </KeyboardBar>
      )}
      <Text style={styles.end}>The end of the page</Text>
    </>
  );
}

export function ZoomDemo() {
  return (
    <ZoomView
      testID="zoom"
      max={3}
      style={styles.zoom}
      onTouchBegin={() => recordEvent('touch')}
      onTouchRelease={() => recordEvent('release')}
    >
      <View testID="picture" style={styles.picture} />
    </ZoomView>
  );
}

export function PopoverDemo() {
  return (
    <Popover
      placement={PopoverPlacement.BOTTOM}
      from={
        <Pressable role="button" onPress={() => recordEvent('anchor pressed')}>
          <Text>What is this?</Text>
        </Pressable>
      }
    >
      <Text style={styles.row}>An explanation</Text>
    </Popover>
  );
}

export function AnimationDemo() {
  const [isShown, setShown] = useState(true);
  return (
    <>
      <Pressable role="button" onPress={() => setShown(!isShown)}>
        <Text>Turn round</Text>
      </Pressable>
      <AnimatedView
        {...(isShown ? animations.fadeInUp : animations.fadeOutDown)}
        onAnimationEnd={() => recordEvent('animated', isShown)}
        style={styles.picture}
      />
    </>
  );
}

export function ModalDemo() {
  const ask = () => alert('Is this above the window?', '', [{ text: 'Yes', onPress: () => recordEvent('answered') }]);
  return (
    <Modal transparent aria-label="Window">
      <View style={styles.window}>
        <Text role="link" onPress={ask}>
          Ask
        </Text>
      </View>
    </Modal>
  );
}

const styles = StyleSheet.create({
  bar: { lineHeight: 40 },
  end: { marginTop: 'auto' },
  pager: { width: 300, height: 80, flexGrow: 0 },
  page: { width: 300, height: 80 },
  list: { height: 200, flexGrow: 0 },
  row: { height: 40, paddingHorizontal: 12 },
  narrow: { width: 120, fontSize: 16, lineHeight: 20 },
  strong: { fontWeight: 'bold' },
  input: { padding: 8, borderWidth: 1, borderColor: '#707070' },
  zoom: { width: 200, height: 200 },
  picture: { width: 200, height: 200, backgroundColor: '#C9D4F3' },
  window: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: '#C9F3D2' },
});
