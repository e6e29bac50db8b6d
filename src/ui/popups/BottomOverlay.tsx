import { typography } from '@/design/theme';
import { ScrollView, StyleSheet, Text, View } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { CloseButton, CTAButton, CTAButtonPreset } from '@/ui/controls';
import type { Dismiss } from './contents';

type Props = {
  title?: string;
  message?: string;
  positiveButtonTitle?: string;
  negativeButtonTitle?: string;
  /** Called by the second button, which does not close the popup by itself. */
  negativeButton?: () => void;
  dismiss: Dismiss<undefined>;
};

const testIds = automation.id.BottomOverlay;

export function BottomOverlay(props: Props) {
  const { title = '', message = '', positiveButtonTitle = '', negativeButtonTitle = '', negativeButton } = props;
  const close = () => props.dismiss({ completed: true });
  return (
    <>
      <View style={styles.toolbar}>
        <CloseButton
          SvgIconProps={{ testID: testIds.CloseImage }}
          automationId={testIds.CloseClick}
          onDebouncedPress={close}
        />
      </View>
      <Text role="heading" style={styles.title} testID={testIds.Title}>
        {title}
      </Text>
      <ScrollView style={styles.body} alwaysBounceVertical={false}>
        <Text style={styles.message} testID={testIds.SubTitle}>
          {message}
        </Text>
      </ScrollView>
      <CTAButton
        preset={CTAButtonPreset.primary}
        title={positiveButtonTitle}
        automationId={testIds.PositiveButton}
        style={styles.positive}
        onDebouncedPress={close}
      />
      {negativeButton && (
        <CTAButton
          preset={CTAButtonPreset.secondary}
          title={negativeButtonTitle}
          automationId={testIds.NegativeButon}
          style={styles.negative}
          onDebouncedPress={negativeButton}
        />
      )}
      <View style={styles.end} />
    </>
  );
}

const buttonStyle = { width: 329, maxWidth: '90%', alignSelf: 'center' } as const;

const styles = StyleSheet.create({
  toolbar: { height: 72, justifyContent: 'center', paddingHorizontal: 12 },
  title: {
    ...typography.header3,
    fontSize: 16,
    minHeight: 40,
    marginTop: 21,
    paddingHorizontal: 32,
    textAlign: 'center',
  },
  body: { flexGrow: 0, flexShrink: 1 },
  message: { ...typography.paragraph, paddingHorizontal: 32, textAlign: 'center' },
  positive: { ...buttonStyle, marginTop: 30 },
  negative: { ...buttonStyle, marginTop: 20 },
  end: { height: 24 },
});
