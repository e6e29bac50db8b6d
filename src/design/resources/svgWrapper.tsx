import { type TextKey, useTr } from '@/i18n';
import { StyleSheet } from '@/platform/ui';
import type { Drawing, DrawingProps } from './drawing';

type LabelledProps = DrawingProps & { Drawing: Drawing; label: TextKey };

/** An icon with a label for screen readers. Callers can replace the label with `accessibilityLabel`. */
function LabelledIcon({ Drawing, label, ...props }: LabelledProps) {
  const tr = useTr();
  // On phones, a drawing ignores the size in its `style` if it has a `width` and a `height` of its own. So this passes
  // the size from `style` as `width` and `height`.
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
