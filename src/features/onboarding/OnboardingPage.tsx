import type { ReactNode } from 'react';
import { typography } from '@/design/theme';
import {
  Image,
  type ImageSourcePropType,
  ScrollView,
  type StyleProp,
  StyleSheet,
  Text,
  View,
  type ViewStyle,
} from '@/platform/ui';
import { CTAButton, CTAButtonPreset } from '@/ui/controls';
import { ScreenWrapper } from '@/ui/screen';

type Props = {
  logo?: ReactNode;
  title?: string;
  text: string;
  privacyLine: ReactNode;
  picture: ImageSourcePropType;
  /** The text that screen readers read for the picture. Without it, they skip the picture. */
  pictureLabel?: string;
  button: string;
  onPress: () => unknown;
  ids: { title: string; text: string; picture?: string; button: string };
  topStyle?: StyleProp<ViewStyle>;
  /** Shown below the button. */
  children?: ReactNode;
};

/** The layout of an onboarding question. The picture fills the rest of the screen. */
export function OnboardingPage({ logo, title, text, privacyLine, picture, pictureLabel, ids, ...props }: Props) {
  return (
    <ScreenWrapper>
      <ScrollView style={styles.scroller} contentContainerStyle={styles.page}>
        <View style={[styles.top, props.topStyle]}>
          {logo}
          {Boolean(title) && (
            <Text role="heading" testID={ids.title} style={styles.title}>
              {title}
            </Text>
          )}
          <Text testID={ids.text} style={styles.text}>
            {text}
          </Text>
          {privacyLine}
        </View>
        <Image
          source={picture}
          resizeMode="cover"
          accessible={pictureLabel !== undefined}
          role={pictureLabel === undefined ? 'presentation' : 'img'}
          aria-label={pictureLabel}
          testID={ids.picture}
          style={styles.picture}
        />
      </ScrollView>
      {/* This part does not scroll, so that the button is visible even on small phones. */}
      <View style={styles.bottom}>
        <CTAButton
          preset={CTAButtonPreset.primary}
          title={props.button}
          automationId={ids.button}
          onDebouncedPress={props.onPress}
        />
        {props.children}
      </View>
    </ScreenWrapper>
  );
}

const styles = StyleSheet.create({
  scroller: { flex: 1 },
  page: { flexGrow: 1 },
  top: { alignItems: 'center', paddingHorizontal: 24, paddingTop: 16, paddingBottom: 8 },
  title: { ...typography.header2, textAlign: 'center', textTransform: 'uppercase', marginBottom: 16 },
  text: { ...typography.paragraph, textAlign: 'center', maxWidth: 480 },
  picture: { width: '100%', minHeight: 160, flexGrow: 1, flexBasis: 160 },
  bottom: { padding: 24 },
});
