import { typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { links } from '@/platform/links';
import { StyleSheet, Text, View } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset } from '@/ui/controls';
import type { Dismiss } from '@/ui/popups';

type Props = { title: string; description: string; url: string; dismiss: Dismiss<true> };

/** A popup for actions that the shopper can only complete in the phone's browser. */
export function OpenWebPopup({ title, description, url, dismiss }: Props) {
  const tr = useTr();
  const open = tr.string(trKeys.Bag.OPEN_IN_BROWSER);
  const cancel = tr.string(trKeys.Bag.CANCEL);
  return (
    <View style={styles.content}>
      <Text style={typography.header3}>{title}</Text>
      <Text style={typography.paragraph}>{description}</Text>
      <CTAButton
        preset={CTAButtonPreset.primary}
        title={open}
        accessibilityLabel={open}
        automationId={automation.id.Cart.OpenInBrowser}
        onDebouncedPress={() => links.open(url).catch(() => {})}
      />
      <CTAButton
        preset={CTAButtonPreset.secondary}
        title={cancel}
        accessibilityLabel={cancel}
        automationId={automation.id.Cart.CancelOpenBrowser}
        onDebouncedPress={() => dismiss({ completed: true, value: true })}
      />
    </View>
  );
}

const styles = StyleSheet.create({ content: { gap: 16, padding: 24 } });
