import isEqual from 'lodash/isEqual';
import { type ComponentType, useEffect, useLayoutEffect, useRef, useState } from 'react';
import type { NavTransitionType } from '@/core/navigation';
import { runtime } from '@/core/runtime';
import { type TextKey, tr, useTr } from '@/i18n';
import { device } from '@/platform/device';
import { navigation, type Options, type ScreenProps } from '@/platform/navigation';
import { type StyleProp, useSafeAreaInsets, View, type ViewStyle } from '@/platform/ui';
import { Header, type HeaderProps } from './Header';
import { HeaderStyles } from './headerStyles';
import type { Steps } from './StepIndicator';
import { AdaptiveThemeContext, ScreenTheme } from './theme';

type SharedHeaderProp =
  | 'dismissAllModals'
  | 'headerStyle'
  | 'imageBackgroundSource'
  | 'onStepIndicatorHeaderDismiss'
  | 'showCountrySelector'
  | 'showScannerSearchBarHeaderTitle'
  | 'showSearchAndScanBar'
  | 'showSearchBar'
  | 'showTotalPoints'
  | 'skipBackhandler'
  | 'stepIndicatorHeader'
  | 'theme'
  | 'useFullScreenSearchBar'
  | 'useSmallIcon';

/**
 * The look of a screen and its header. The screen sets it, the code that opens the screen can change it, and the screen
 * can update it later.
 */
export type ScreenStyle = Pick<HeaderProps, SharedHeaderProp> & {
  headerTitle?: string;
  headerTitleScreen?: TextKey;
  accessibilityHeaderTitle?: TextKey;
  headerStepIndicator?: Steps;
  isFullScreen?: boolean;
  leftHeaderElements?: HeaderProps['leftElements'];
  rightHeaderElements?: HeaderProps['rightElements'];
  headerOnDismissOrPop?: HeaderProps['onDismissOrPop'];
  headerHideDismissOrPop?: boolean;
  hideHeader?: boolean;
  style?: StyleProp<ViewStyle>;
  /** The step to which the header's back button has returned. */
  hasStepDecremented?: number;
};

export type StyledScreenProps = ScreenProps &
  ScreenStyle & {
    navTransitionType?: NavTransitionType;
    updateScreenStyle: (update: ScreenStyle) => void;
    /** Changes with the language. Use it as the `key` of elements that must be created again in the new language. */
    languageUpdateKey: string;
  };

const canColourStatusBar = () => device.os === 'ios' || device.apiLevel > 27;

/** The app's own header shows the title. This option only names a modal screen for screen readers. */
function createTitleOption({ headerTitle, headerTitleScreen, accessibilityHeaderTitle }: ScreenStyle) {
  const key = headerTitleScreen ?? accessibilityHeaderTitle;
  const text = headerTitle || (key && tr.string(key));
  return text ? { title: { text } } : {};
}

const createScreenOptions = ({ theme, ...titles }: ScreenStyle): Options => ({
  bottomTabs: { animate: true },
  topBar: { visible: false, drawBehind: true, ...createTitleOption(titles) },
  statusBar: {
    backgroundColor: 'transparent',
    drawBehind: true,
    ...(canColourStatusBar() && { style: theme === ScreenTheme.dark ? 'light' : 'dark' }),
  },
});

type OpeningProps = ScreenProps & ScreenStyle & { navTransitionType?: NavTransitionType };
type Screen = ComponentType<StyledScreenProps>;

/** Adds a header, a status bar style and a theme to a screen. Nearly all screens use it. */
export function withScreenStyle<Props extends ScreenProps>(Screen: ComponentType<Props>, options: ScreenStyle) {
  const ScreenStylerHOC = (props: Omit<Props, keyof StyledScreenProps> & OpeningProps) => (
    <StyledScreen Screen={Screen as unknown as Screen} options={options} props={props as OpeningProps} />
  );
  ScreenStylerHOC.options = (props: ScreenStyle & ScreenProps) => createScreenOptions({ ...options, ...props });
  return ScreenStylerHOC;
}

function StyledScreen({ Screen, options, props }: { Screen: Screen; options: ScreenStyle; props: OpeningProps }) {
  const texts = useTr();
  const { bottom } = useSafeAreaInsets();
  const [updates, setUpdates] = useState<ScreenStyle>({});
  const style: ScreenStyle = { ...options, ...props, ...updates };
  const { componentId, navTransitionType } = props;
  const latest = useRef(style);
  useLayoutEffect(() => {
    latest.current = style;
  });

  useEffect(() => {
    const renewTabs = () => runtime.refreshBottomTabs();
    tr.addLocaleListener(renewTabs);
    return () => tr.removeLocaleListener(renewTabs);
  }, []);

  // Stays the same function while the screen is mounted, so that effects can depend on it.
  function updateScreenStyle(update: ScreenStyle) {
    // Many screens set their title after each render, so an unchanged title must not cause another render.
    const isKnown = ([name, value]: [string, unknown]) => isEqual(latest.current[name as keyof ScreenStyle], value);
    if (Object.entries(update).every(isKnown)) return;
    const before = createScreenOptions(latest.current);
    latest.current = { ...latest.current, ...update };
    const options = createScreenOptions(latest.current);
    // Merging options redraws the tab bar and all screens, so it happens only if the options have changed.
    if (!isEqual(options, before)) navigation.mergeOptions(componentId, options);
    setUpdates((earlier) => ({ ...earlier, ...update }));
  }

  function decrementStepIndicator() {
    const { headerStepIndicator: steps, stepIndicatorHeader } = style;
    if (!steps?.current || !stepIndicatorHeader) return;
    const current = steps.current - 1;
    setUpdates({
      ...updates,
      headerStepIndicator: { ...steps, current },
      headerHideDismissOrPop: current === 1,
      hasStepDecremented: current,
    });
  }

  const { theme = ScreenTheme.dark } = style;
  const languageUpdateKey = `wrapped${texts.currentLocale()}`;
  return (
    <AdaptiveThemeContext value={{ theme, detect: () => {} }}>
      <View style={[HeaderStyles.HeaderHoc, style.style]}>
        {!style.hideHeader && (
          <Header
            {...style}
            componentId={componentId}
            navTransitionType={navTransitionType}
            theme={theme}
            title={style.headerTitle}
            titleScreen={style.headerTitleScreen}
            accessibilityTitle={style.accessibilityHeaderTitle}
            stepIndicator={style.headerStepIndicator}
            fullScreen={style.isFullScreen}
            leftElements={style.leftHeaderElements}
            rightElements={style.rightHeaderElements}
            onDismissOrPop={style.headerOnDismissOrPop}
            hideDismissOrPop={style.headerHideDismissOrPop}
            decrementStepIndicator={decrementStepIndicator}
          />
        )}
        {/*
         * The phone's navigation keys cover the bottom of the screen. Without this space, a tap on a button there
         * would leave the app.
         */}
        <View style={[HeaderStyles.content, !style.isFullScreen && { paddingBottom: bottom }]}>
          <Screen
            {...style}
            componentId={componentId}
            updateScreenStyle={updateScreenStyle}
            languageUpdateKey={languageUpdateKey}
          />
        </View>
      </View>
    </AdaptiveThemeContext>
  );
}
