import { type TextKey, useTr } from '@/i18n';
import { StyleSheet } from '@/platform/ui';
import type { Drawing, DrawingProps } from './drawing';

type LabelledProps = DrawingProps & { Drawing: Drawing; label: TextKey };

/** An icon with a label for screen readers. The caller's props override the default ones. */
function LabelledIcon({ Drawing, label, ...props }: LabelledProps) {
  const tr = useTr();
  // On phones, the width and height of a drawing override its style, so the size from the style is passed as props.
  const { width, height } = StyleSheet.flatten(props.style) ?? {};
  const size = { ...(width !== undefined && { width }), ...(height !== undefined && { height }) };
  return (
    <Drawing
      key={tr.currentLocale()}
      accessibilityLabel={tr.string(label)}
      accessibilityRole="image"
      accessible
      {...(size as DrawingProps)}
      {...props}
    />
  );
}

/** Gives an icon a label for screen readers, in the language of the app. */
export const svgWrapper =
  (Drawing: Drawing, label: TextKey): Drawing =>
  (props) => <LabelledIcon Drawing={Drawing} label={label} {...props} />;
