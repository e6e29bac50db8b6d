import { type TextKey, useTr } from '@/i18n';
import { StyleSheet } from '@/platform/ui';
import type { Drawing, DrawingProps } from './drawing';

type LabelledProps = DrawingProps & { Drawing: Drawing; label: TextKey };

/** Whatever the caller gives comes last and wins. */
function Labelled({ Drawing, label, ...props }: LabelledProps) {
  const tr = useTr();
  // On phones a drawing's own width and height win over its style, so the style's size is handed on as such.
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

/** An icon that speaks its label in the language of the app. */
export const svgWrapper =
  (Drawing: Drawing, label: TextKey): Drawing =>
  (props) => <Labelled Drawing={Drawing} label={label} {...props} />;
