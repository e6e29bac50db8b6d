import { type ReactNode, type RefObject, use, useEffect, useEffectEvent, useRef } from 'react';
import { SvgRes } from '@/design/resources';
import { typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import {
  type HostInstance,
  moveFocus,
  ScrollView,
  type ScrollViewInstance,
  type StyleProp,
  StyleSheet,
  Text,
  View,
  type ViewStyle,
} from '@/platform/ui';
import { Icon, Ruler, useIsShort } from '@/ui/controls';
import { FrameContext } from './frame';

type Props = {
  /** Names the dialog, and heads the step. */
  title: string;
  titleId?: string;
  /** For a step whose title stands above it already. */
  isTitleHidden?: boolean;
  /** Draws the minus that leads back without saving. The phone's back key does the same. */
  onBack?: () => void;
  backId?: string;
  /** Stays in view below what scrolls, such as the button that goes on, unless large letters need the room. */
  footer?: ReactNode;
  /** For the `FormWrapper` in the step, as its `parentRef`. */
  scroller?: RefObject<ScrollViewInstance | null>;
  contentStyle?: StyleProp<ViewStyle>;
  /** Left out by a step that is a web page: that scrolls by itself, as the footer. */
  children?: ReactNode;
};

/** One of several views that follow each other in a popup. People who don't see that it has changed are led to it. */
export function PopupStep({
  title,
  titleId,
  isTitleHidden = false,
  onBack,
  backId,
  footer,
  scroller,
  contentStyle,
  children,
}: Props) {
  const tr = useTr();
  const { enter, leaveBy } = use(FrameContext);
  // A page would load anew in another place, and forget what was typed: the keyboard itself makes a screen short.
  const scrollsFooter = useIsShort() && Boolean(children);
  const target = useRef<HostInstance>(null);
  useEffect(() => {
    if (enter(title)) moveFocus(target.current);
  }, [enter, title]);
  const goBack = useEffectEvent(() => onBack?.());
  const hasBack = onBack !== undefined;
  useEffect(() => (hasBack ? leaveBy(() => goBack()) : undefined), [leaveBy, hasBack]);
  return (
    <View ref={isTitleHidden ? target : undefined} {...focusable} style={styles.step}>
      {!isTitleHidden && (
        <View style={styles.header}>
          <Text ref={target} {...focusable} role="heading" testID={titleId} style={styles.title}>
            {title}
          </Text>
          {onBack && (
            <Icon
              SvgIcon={SvgRes.Dash}
              accessibilityLabel={tr.string(trKeys.ImageAltText.MINUS)}
              automationId={backId}
              onDebouncedPress={onBack}
            />
          )}
        </View>
      )}
      {onBack && <Ruler />}
      <ScrollView ref={scroller} style={styles.body} alwaysBounceVertical={false} keyboardShouldPersistTaps="handled">
        <View style={contentStyle}>{children}</View>
        {scrollsFooter && footer}
      </ScrollView>
      {!scrollsFooter && footer}
    </View>
  );
}

/** By the app, not by the keyboard. */
const focusable: object = { tabIndex: -1 };

const styles = StyleSheet.create({
  step: { flexShrink: 1, outlineWidth: 0 },
  header: { flexDirection: 'row', alignItems: 'center', minHeight: 48, paddingLeft: 24, paddingRight: 12 },
  title: { ...typography.metaBold, flex: 1, paddingVertical: 12, outlineWidth: 0 },
  body: { flexGrow: 0, flexShrink: 1 },
});
