import { type ReactNode, useEffect, useEffectEvent, useState } from 'react';
import { appScanToLearn, hasBagTab } from '@/core/featureFlags';
import { getStoreModeStatus } from '@/core/storeMode';
import { type TextKey, useTr } from '@/i18n';
import { back } from '@/platform/events';
import { navigation } from '@/platform/navigation';
import { Image, type ImageSourcePropType, type StyleProp, Text, type TextStyle, View } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { useScreenReader } from '@/ui/controls';
import { CountryFlag } from './CountryFlag';
import { closeScreen } from './closeScreen';
import {
  type ElementHost,
  type HeaderElement,
  HeaderElementPreset,
  HeaderElementView,
  trackScanIcon,
  WayOut,
} from './headerElements';
import { HeaderStyles } from './headerStyles';
import { SearchBar } from './SearchBar';
import { StepIndicators, type Steps } from './StepIndicator';
import { ScreenTheme } from './theme';

export type HeaderProps = ElementHost & {
  /** Wins over `titleScreen`, also when it is empty. */
  title?: string;
  titleScreen?: TextKey;
  /** Spoken where no title is shown. */
  accessibilityTitle?: TextKey;
  stepIndicator?: Steps;
  /** Floats over the content. */
  fullScreen?: boolean;
  leftElements?: HeaderElement[];
  rightElements?: HeaderElement[];
  headerStyle?: StyleProp<TextStyle>;
  hideDismissOrPop?: boolean;
  showTotalPoints?: boolean;
  showCountrySelector?: boolean;
  showSearchBar?: boolean;
  /** With scan to learn only. */
  showSearchAndScanBar?: boolean;
  showScannerSearchBarHeaderTitle?: boolean;
  useFullScreenSearchBar?: boolean;
  /** Swallows the hardware back key. */
  skipBackhandler?: boolean;
  imageBackgroundSource?: ImageSourcePropType;
};

function useHardwareBack({ skipBackhandler, ...screen }: HeaderProps) {
  const press = useEffectEvent(() => {
    if (skipBackhandler) return true;
    // While another one slides in, this has not disappeared yet.
    if (screen.componentId !== navigation.tree().front) return false;
    // A screen with a last step of its own decides itself whether it goes away.
    void closeScreen(screen, !screen.onDismissOrPop);
    return true;
  });
  useEffect(() => {
    const sub = back.on(() => press());
    return () => sub.remove();
  }, []);
}

export function Header(props: HeaderProps) {
  const { accessibilityTitle, title, titleScreen, imageBackgroundSource } = props;
  const tr = useTr();
  const hasScanBar = useAppSelector(appScanToLearn) && props.showSearchAndScanBar;
  const isReaderOn = useScreenReader();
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
      {isReaderOn && <View accessible role="heading" aria-label={titleText} style={HeaderStyles.spoken} />}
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

/** The icons beside the texts don't grow at all. */
const largestText = 1.4;

const titleStyle = ({ theme }: HeaderProps) =>
  theme === ScreenTheme.light ? HeaderStyles.title : HeaderStyles.titleDark;

const Title = ({ text, isShown, ...props }: HeaderProps & { text: string; isShown: boolean }) => (
  <Text
    role="heading"
    aria-label={text}
    numberOfLines={2}
    maxFontSizeMultiplier={largestText}
    testID={automation.id.NavigationBar.Title}
    style={[titleStyle(props), props.headerStyle, !isShown && HeaderStyles.visibilityOff]}
  >
    {text}
  </Text>
);

/** A long title leaves it to them. */
const roomFor = (icons: number) => ({ minWidth: 13 + 44 * icons });

type Laid = HeaderProps & { titleView: ReactNode };

function StandardHeader({ titleView, isLong, ...props }: Laid & { isLong: boolean }) {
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
        <View style={[HeaderStyles.side, HeaderStyles.left, roomFor(leftElements.length + 1)]}>
          {!props.hideDismissOrPop && <WayOut host={props} />}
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
            roomFor(rightElements.length + Number(props.showCountrySelector ?? false)),
          ]}
          testID={automation.id.FavoritesScreen.FavoritesHeaderTopRightButton}
        >
          {props.showCountrySelector && <CountryFlag titleScreen={props.titleScreen} />}
          {rightElements.map(draw)}
          {props.showTotalPoints && (
            <Text maxFontSizeMultiplier={largestText} style={titleStyle(props)}>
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

/** The search header of a shopper who may stand in a store. */
function ScanHeader(props: Laid) {
  const storeMode = useAppSelector(({ appGlobal }) => appGlobal.storeMode);
  const [isStoreModeActive, setIsStoreModeActive] = useState(false);
  useEffect(() => {
    getStoreModeStatus(storeMode).then(setIsStoreModeActive, () => {});
  }, [storeMode]);
  return <SearchHeader {...props} isStoreModeActive={isStoreModeActive} />;
}

/** The search has the row to itself, except for the bag where no tab holds it. */
function SearchHeader({ titleView, isStoreModeActive, ...props }: Laid & { isStoreModeActive?: boolean }) {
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
        {navTransitionType && <WayOut host={props} />}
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
            onScanIconClick={trackScanIcon}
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
