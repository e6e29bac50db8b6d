import { type ComponentType, useState } from 'react';
import { Pressable, ScrollView, StyleSheet, Text, View } from '@/platform/ui';
import { Drawings, Film, Markup, Page, PhotoPicker, Places, Scanner, StillPage } from './content';
import { Bubble, Lines, LongList, Moving, Pager, Typing, Window, Zooming } from './kit';

const demonstrations: Record<string, ComponentType> = {
  Pager,
  'Long list': LongList,
  Lines,
  Typing,
  Zooming,
  Bubble,
  Moving,
  Window,
  Markup,
  Drawings,
  Page,
  'Page without scripts': StillPage,
  Film,
  Places,
  Scanner,
  'Photo picker': PhotoPicker,
};

/** Shows the components of the platform layer, one at a time. */
export function Gallery() {
  const [name, setName] = useState('');
  const Shown = demonstrations[name];
  return (
    <View style={styles.screen}>
      <ScrollView horizontal style={styles.names}>
        {Object.keys(demonstrations).map((each) => (
          <Pressable key={each} role="button" style={styles.name} onPress={() => setName(each)}>
            <Text>{each}</Text>
          </Pressable>
        ))}
      </ScrollView>
      {Shown && <Shown key={name} />}
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, padding: 12, gap: 12, backgroundColor: '#FFFFFF' },
  names: { flexGrow: 0 },
  name: { padding: 8 },
});
