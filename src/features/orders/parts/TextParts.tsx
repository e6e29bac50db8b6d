import { typography } from '@/design/theme';
import { Text } from '@/platform/ui';
import type { TextWithId } from './conditionalList';

/** Shows a text whose parts can be bold or have test ids. Use this inside a `Text`. */
export const TextParts = ({ text: whole, parts = [{ text: whole }] }: TextWithId) =>
  parts.map(({ text, id, isBold }) =>
    id || isBold ? (
      <Text key={id ?? text} testID={id} style={isBold && typography.metaBold}>
        {text}
      </Text>
    ) : (
      text
    ),
  );
