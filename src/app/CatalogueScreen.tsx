import { type ReactNode, useState } from 'react';
import { Heading, Label } from '@/design/lapis/components/text';
import { ThemeProvider, useTheme } from '@/design/lapis/theme/ThemeProvider';
import { designStories, type StoryGroup } from '@/design/stories';
import { palette, typography } from '@/design/theme';
import { frameworkStories } from '@/framework/stories';
import { navigation, type ScreenProps } from '@/platform/navigation';
import { Pressable, ScrollView, StyleSheet, Text, View } from '@/platform/ui';
import { controlStories } from '@/ui/controls/stories';
import { formStories } from '@/ui/forms/stories';
import { popupStories } from '@/ui/popups/stories';
import { purchaseStories } from '@/ui/purchase/stories';
import { screenStories } from '@/ui/screen/stories';

const storyGroups: StoryGroup[] = [
  ...designStories,
  ...frameworkStories,
  controlStories,
  formStories,
  screenStories,
  popupStories,
  purchaseStories,
];

type Story = { name: string; draw: () => ReactNode };

/** Shows each UI component by itself, for developers. */
export function CatalogueScreen({ componentId }: ScreenProps) {
  const [story, setStory] = useState<Story>();
  const [isDark, setIsDark] = useState(false);
  const close = () => void navigation.dismissModal(componentId);
  return (
    <View style={styles.screen}>
      <View style={styles.bar}>
        <BarButton label={story ? 'Back' : 'Close'} onPress={story ? () => setStory(undefined) : close} />
        <Text role="heading" numberOfLines={1} style={styles.title}>
          {story?.name ?? 'Catalogue'}
        </Text>
        <BarButton label={isDark ? 'Light' : 'Dark'} onPress={() => setIsDark(!isDark)} />
      </View>
      <ThemeProvider mode={isDark ? 'dark' : 'light'}>
        <StoryBackground>{story ? story.draw() : <StoryList onOpen={setStory} />}</StoryBackground>
      </ThemeProvider>
    </View>
  );
}

const BarButton = ({ label, onPress }: { label: string; onPress: () => void }) => (
  <Pressable role="button" style={styles.barButton} onPress={onPress}>
    <Text style={typography.metaBold}>{label}</Text>
  </Pressable>
);

function StoryList({ onOpen }: { onOpen: (story: Story) => void }) {
  const { border } = useTheme().theme.color.muted.default.pressed;
  return (
    <ScrollView contentContainerStyle={styles.list}>
      {storyGroups.map(({ title, stories }) => (
        <View key={title}>
          <Heading fontSize="h5" mb="xs">
            {title}
          </Heading>
          {Object.entries(stories).map(([name, draw]) => (
            <Pressable
              key={name}
              role="button"
              style={[styles.entry, { borderBottomColor: border }]}
              onPress={() => onOpen({ name, draw })}
            >
              <Label fontSize="md">{name}</Label>
            </Pressable>
          ))}
        </View>
      ))}
    </ScrollView>
  );
}

function StoryBackground({ children }: { children: ReactNode }) {
  const { bg } = useTheme().theme.color.card.active;
  return (
    <View testID="Catalogue.Ground" style={[styles.screen, { backgroundColor: bg }]}>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  bar: { flexDirection: 'row', alignItems: 'center', backgroundColor: palette.lightGrey },
  barButton: { minWidth: 72, minHeight: 44, alignItems: 'center', justifyContent: 'center' },
  title: { ...typography.header3, flex: 1, textAlign: 'center' },
  list: { padding: 16, gap: 16 },
  entry: { minHeight: 44, justifyContent: 'center', borderBottomWidth: 1 },
});
