import { type ComponentType, useState } from 'react';
import { Pressable, ScrollView, StyleSheet, Text, View } from '@/platform/ui';
import {
  DrawingsDemo,
  HtmlDemo,
  MapDemo,
  PageWithoutScriptsDemo,
  PhotoPickerDemo,
  ScannerDemo,
  VideoDemo,
  WebPageDemo,
} from './content';
import {
  AnimationDemo,
  LongListDemo,
  ModalDemo,
  PagerDemo,
  PopoverDemo,
  TextInputDemo,
  TextLinesDemo,
  ZoomDemo,
} from './kit';

const demonstrations: Record<string, ComponentType> = {
  Pager: PagerDemo,
  'Long list': LongListDemo,
  Lines: TextLinesDemo,
  Typing: TextInputDemo,
  Zooming: ZoomDemo,
  Bubble: PopoverDemo,
  Moving: AnimationDemo,
  Window: ModalDemo,
  Markup: HtmlDemo,
  Drawings: DrawingsDemo,
  Page: WebPageDemo,
  'Page without scripts': PageWithoutScriptsDemo,
  Film: VideoDemo,
  Places: MapDemo,
  Scanner: ScannerDemo,
  'Photo picker': PhotoPickerDemo,
};

/** Shows the components of the platform layer, one at a time. */
export function Gallery() {
  const [name, setName] = useState('');
  const Demonstration = demonstrations[name];
  return (
    <View style={styles.screen}>
      <ScrollView horizontal style={styles.names}>
        {Object.keys(demonstrations).map((each) => (
          <Pressable key={each} role="button" style={styles.name} onPress={() => setName(each)}>
            <Text>{each}</Text>
          </Pressable>
        ))}
      </ScrollView>
      {Demonstration && <Demonstration key={name} />}
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, padding: 12, gap: 12, backgroundColor: '#FFFFFF' },
  names: { flexGrow: 0 },
  name: { padding: 8 },
});
