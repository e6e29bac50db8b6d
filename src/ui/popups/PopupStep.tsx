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
import { Icon, Ruler, useIsShortScreen } from '@/ui/controls';
import { PopupControlContext } from './popupControl';

type Props = {
  /** Heading of the step. It also names the dialog for screen readers. */
  title: string;
  titleId?: string;
  /** For a step whose title is already shown above it. */
  isTitleHidden?: boolean;
  /**
   * Leads to the previous step without saving. Called by the phone's back key, and by a minus button that appears only
   * if this prop is set.
   */
  onBack?: () => void;
  backId?: string;
  /**
   * Elements that stay visible below the scrolling content, such as the button to continue. On a short screen they
   * scroll with the content.
   */
  footer?: ReactNode;
  /** Pass it to the `FormWrapper` in the step as `parentRef`. */
  scroller?: RefObject<ScrollViewInstance | null>;
  contentStyle?: StyleProp<ViewStyle>;
  /**
   * Leave it out if the step is a web page, and pass the page as `footer` instead, because the page scrolls by itself.
   */
  children?: ReactNode;
};

/** One of several steps in a popup. When the step changes, the screen reader moves to its title. */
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
  const { enter, setBackAction } = use(PopupControlContext);
  // A web page in `footer` must not move into the scroll view when the keyboard opens, because it would reload and lose
  // typed text. Such a step has no `children`.
  const scrollsFooter = useIsShortScreen() && Boolean(children);
  const target = useRef<HostInstance>(null);
  useEffect(() => {
    if (enter(title)) moveFocus(target.current);
  }, [enter, title]);
  const goBack = useEffectEvent(() => onBack?.());
  const hasBack = onBack !== undefined;
  useEffect(() => (hasBack ? setBackAction(() => goBack()) : undefined), [setBackAction, hasBack]);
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

/** Lets the app focus an element that the Tab key cannot reach. */
const focusable: object = { tabIndex: -1 };

const styles = StyleSheet.create({
  step: { flexShrink: 1, outlineWidth: 0 },
  header: { flexDirection: 'row', alignItems: 'center', minHeight: 48, paddingLeft: 24, paddingRight: 12 },
  title: { ...typography.metaBold, flex: 1, paddingVertical: 12, outlineWidth: 0 },
  body: { flexGrow: 0, flexShrink: 1 },
});
