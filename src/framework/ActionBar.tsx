import { Children, cloneElement, Fragment, isValidElement, type ReactElement, type ReactNode } from 'react';
import { type StyleProp, View, type ViewStyle } from '@/platform/ui';

type Props = { children?: ReactNode; style?: StyleProp<ViewStyle>; separatorWidth?: number };
type StyledElement = ReactElement<{ style?: StyleProp<ViewStyle> }>;

/** Lays out its children in a row, with equal widths. */
export const ActionBar = ({ children, style, separatorWidth }: Props) => (
  <View style={[{ flexDirection: 'row', alignItems: 'center' }, style]}>
    {Children.toArray(children).map((child, at) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: the children have no other id
      <Fragment key={at}>
        {at > 0 && <View style={{ width: separatorWidth || 15 }} />}
        {isValidElement(child)
          ? cloneElement(child as StyledElement, { style: [{ flex: 1 }, (child as StyledElement).props.style] })
          : child}
      </Fragment>
    ))}
  </View>
);
