import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import { appScanToLearn, hasBagTab } from '@/core/featureFlags';
import { getStoreModeStatus } from '@/core/storeMode';
import { type TextKey, useTr } from '@/i18n';
import { afterInteractions } from '@/platform/device';
import { backKey } from '@/platform/events';
import { navigation } from '@/platform/navigation';
import {
  type HostInstance,
  Image,
  type ImageSourcePropType,
  moveFocus,
  type StyleProp,
  Text,
  type TextStyle,
  View,
} from '@/platform/ui';
import { useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { useIsScreenReaderOn } from '@/ui/controls';
import { CountryFlag } from './CountryFlag';
import { closeScreen } from './closeScreen';
import {
  ExitButton,
  type HeaderData,
  type HeaderElement,
  HeaderElementPreset,
  HeaderElementView,
  trackScanIconPress,
} from './headerElements';
import { HeaderStyles } from './headerStyles';
import { SearchBar } from './SearchBar';
import { StepIndicators, type Steps } from './StepIndicator';
import { ScreenTheme } from './theme';

export type HeaderProps = HeaderData & {
  /** Takes precedence over `titleScreen`, even if it is empty. */
  title?: string;
  titleScreen?: TextKey;
  /** Announced by screen readers if no title is visible. */
  accessibilityTitle?: TextKey;
  stepIndicator?: Steps;
  /** The header floats over the content. */
  fullScreen?: boolean;
  leftElements?: HeaderElement[];
  rightElements?: HeaderElement[];
  headerStyle?: StyleProp<TextStyle>;
  hideDismissOrPop?: boolean;
  showTotalPoints?: boolean;
  showCountrySelector?: boolean;
  showSearchBar?: boolean;
  /** Has an effect only if the feature "scan to learn" is on. */
  showSearchAndScanBar?: boolean;
  showScannerSearchBarHeaderTitle?: boolean;
  useFullScreenSearchBar?: boolean;
  /** Makes the hardware back key do nothing. */
  skipBackhandler?: boolean;
  imageBackgroundSource?: ImageSourcePropType;
};

/** False for the first screen of a tab or of the app. */
const isOpened = ({ navTransitionType: type }: HeaderProps) => type !== undefined && type !== 'root';

function useHardwareBack({ skipBackhandler, ...screen }: HeaderProps) {
  const press = useEffectEvent(() => {
    if (skipBackhandler) return true;
    // While another screen slides in, this one is still mounted and must not react.
    if (screen.componentId !== navigation.tree().front) return false;
    // The first screen of a tab cannot close, so the press leaves the app.
    if (!isOpened(screen) && !screen.onDismissOrPop) return false;
    // If the screen has its own `onDismissOrPop`, that function decides whether the screen closes.
    void closeScreen(screen, !screen.onDismissOrPop);
    return true;
  });
  useEffect(() => {
    const sub = backKey.on(() => press());
    return () => sub.remove();
  }, []);
}

/**
 * Moves the phone's screen reader to the title of a new screen. Otherwise it would read whatever lies where the shopper
 * has tapped on the previous screen.
 */
function useFocusedTitle(props: HeaderProps, isReaderOn: boolean) {
  const title = useRef<HostInstance>(null);
  const { componentId } = props;
  const isNeeded = isReaderOn && isOpened(props);
  useEffect(() => {
    if (!isNeeded) return;
    void afterInteractions().then(() => {
      // A popup may cover the screen by now, and the screen reader must stay there.
      if (componentId === navigation.tree().front) moveFocus(title.current);
    });
  }, [isNeeded, componentId]);
  return title;
}

export function Header(props: HeaderProps) {
  const { accessibilityTitle, title, titleScreen, imageBackgroundSource } = props;
  const tr = useTr();
  const hasScanBar = useAppSelector(appScanToLearn) && props.showSearchAndScanBar;
  const isReaderOn = useIsScreenReaderOn();
  const spokenTitle = useFocusedTitle(props, isReaderOn);
  useHardwareBack(props);

  const isShown = Boolean(title || titleScreen);
  const key = isShown ? titleScreen : accessibilityTitle;
  const titleText = (isShown ? title : undefined) ?? (key ? tr.string(key) : '');
  const titleView = <Title {...props} text={titleText} isShown={isShown} />;

  let header = <StandardHeader {...props} titleView={titleView} isLong={titleText.length >= 25} />;
  if (hasScanBar) header = <ScanHeader {...props} titleView={titleView} />;
  else if (props.useFullScreenSearchBar) header = <SearchHeader {...props} titleView={titleView} />;

  return (
    <>
      {isReaderOn && (
        <View
          ref={titleText ? spokenTitle : undefined}
          accessible
          role="heading"
          aria-label={titleText}
          style={HeaderStyles.spoken}
        />
      )}
      {imageBackgroundSource ? (
        <View style={HeaderStyles.backgroundPicture}>
          <Image aria-hidden source={imageBackgroundSource} resizeMode="cover" style={HeaderStyles.picture} />
          <View style={HeaderStyles.shade} />
          {header}
        </View>
      ) : (
        header
      )}
    </>
  );
}

/**
 * Texts in the header grow only a little with the phone's font size, because the icons beside them do not grow at all.
 */
const maxFontScale = 1.4;

const titleStyle = ({ theme }: HeaderProps) =>
  theme === ScreenTheme.light ? HeaderStyles.title : HeaderStyles.titleDark;

const Title = ({ text, isShown, ...props }: HeaderProps & { text: string; isShown: boolean }) => (
  <Text
    role="heading"
    aria-label={text}
    numberOfLines={2}
    maxFontSizeMultiplier={maxFontScale}
    testID={automation.id.NavigationBar.Title}
    style={[titleStyle(props), props.headerStyle, !isShown && HeaderStyles.visibilityOff]}
  >
    {text}
  </Text>
);

/** Minimum width for the icons, so that a long title leaves them enough space. */
const getIconSpace = (icons: number) => ({ minWidth: 13 + 44 * icons });

type TitledHeaderProps = HeaderProps & { titleView: ReactNode };

function StandardHeader({ titleView, isLong, ...props }: TitledHeaderProps & { isLong: boolean }) {
  const { componentId, leftElements = [], rightElements = [], showSearchBar, stepIndicator } = props;
  const isSignedIn = useAppSelector(({ user }) => Boolean(user.data.uid));
  const totalPoints = useAppSelector(({ memberDetails }) => props.showTotalPoints && memberDetails?.data.totalPoints);
  const draw = (element: HeaderElement) => <HeaderElementView key={element.key} element={element} host={props} />;
  return (
    <View
      style={[
        props.fullScreen ? HeaderStyles.HeaderFullScreen : HeaderStyles.container,
        showSearchBar && HeaderStyles.withSecondRow,
      ]}
    >
      <View style={HeaderStyles.row}>
        <View style={[HeaderStyles.side, HeaderStyles.left, getIconSpace(leftElements.length + 1)]}>
          {!props.hideDismissOrPop && <ExitButton host={props} />}
          {leftElements.map(draw)}
        </View>
        <View style={[HeaderStyles.center, isLong && (isSignedIn ? HeaderStyles.wide : HeaderStyles.wideForGuests)]}>
          {titleView}
          {stepIndicator && <StepIndicators {...stepIndicator} />}
        </View>
        <View
          style={[
            HeaderStyles.side,
            HeaderStyles.right,
            getIconSpace(rightElements.length + Number(props.showCountrySelector ?? false)),
          ]}
          testID={automation.id.FavoritesScreen.FavoritesHeaderTopRightButton}
        >
          {props.showCountrySelector && <CountryFlag titleScreen={props.titleScreen} />}
          {rightElements.map(draw)}
          {props.showTotalPoints && (
            <Text maxFontSizeMultiplier={maxFontScale} style={titleStyle(props)}>
              {totalPoints}
            </Text>
          )}
        </View>
      </View>
      {showSearchBar && (
        <View style={HeaderStyles.fullRow}>
          <SearchBar componentId={componentId} />
        </View>
      )}
    </View>
  );
}

/** A search header that also offers to scan barcodes if the shopper is in a store. */
function ScanHeader(props: TitledHeaderProps) {
  const storeMode = useAppSelector(({ appGlobal }) => appGlobal.storeMode);
  const [isStoreModeActive, setIsStoreModeActive] = useState(false);
  useEffect(() => {
    getStoreModeStatus(storeMode).then(setIsStoreModeActive, () => {});
  }, [storeMode]);
  return <SearchHeader {...props} isStoreModeActive={isStoreModeActive} />;
}

/** The search field fills the row. The bag icon is beside it only if the app has no tab for the bag. */
function SearchHeader({ titleView, isStoreModeActive, ...props }: TitledHeaderProps & { isStoreModeActive?: boolean }) {
  const { componentId, navTransitionType, showCountrySelector, title } = props;
  const hasCart = useAppSelector(({ cart }) => (cart.miniCart ?? 0) > 0);
  const isInTabs = useAppSelector(hasBagTab);
  const showsCart = hasCart && !isInTabs;
  return (
    <View
      style={[
        props.fullScreen ? HeaderStyles.HeaderFullScreen : HeaderStyles.container,
        title !== undefined && HeaderStyles.withSecondRow,
      ]}
    >
      <View style={HeaderStyles.searchRow}>
        {navTransitionType && <ExitButton host={props} />}
        <View
          style={[
            HeaderStyles.search,
            !navTransitionType && HeaderStyles.noControl,
            (!showsCart || showCountrySelector) && HeaderStyles.lastInRow,
          ]}
        >
          <SearchBar
            showScanAndSearch
            componentId={componentId}
            isStoreModeActive={isStoreModeActive}
            onScanIconClick={trackScanIconPress}
          />
        </View>
        {showCountrySelector && <CountryFlag titleScreen={props.titleScreen} />}
        {showsCart && (
          <View testID={automation.id.FavoritesScreen.FavoritesHeaderTopRightButton}>
            <HeaderElementView element={{ key: 'cart', preset: HeaderElementPreset.cartCount }} host={props} />
          </View>
        )}
      </View>
      {props.showScannerSearchBarHeaderTitle && <View style={HeaderStyles.titleRow}>{titleView}</View>}
    </View>
  );
}
