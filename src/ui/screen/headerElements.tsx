import type { ReactNode } from 'react';
import { trackProfileOpenSubScreen } from '@/core/analytics/account';
import { trackScan } from '@/core/analytics/scan';
import { NavigationService, navPush } from '@/core/navigation';
import { type Drawing, imgRes, SvgRes } from '@/design/resources';
import { trKeys, useTr } from '@/i18n';
import { automation } from '@/ui/automation';
import { CloseButton, Icon, Touchable } from '@/ui/controls';
import { CartCountContainer, CartCountPreset } from './CartCount';
import { type ClosableScreen, closeScreen } from './closeScreen';
import { HeaderStyles } from './headerStyles';
import { openScanner, openSearch } from './SearchBar';
import { ScreenTheme } from './theme';

export const HeaderElementPreset = {
  backButton: 0,
  closeButton: 1,
  noActionCloseButton: 2,
  searchButton: 3,
  showModalNoAction: 4,
  cartCount: 5,
  cartCountActive: 6,
  coinBalance: 7,
  coinsIcon: 8,
  closeButtonWithNavigation: 9,
  setting: 10,
  scanButton: 11,
  collapse: 12,
} as const;
export type HeaderElementPreset = (typeof HeaderElementPreset)[keyof typeof HeaderElementPreset];

/** `render` takes precedence over `preset`. */
export type HeaderElement = {
  key: string;
  preset?: HeaderElementPreset;
  render?: (componentId: string) => ReactNode;
};

const { searchButton, cartCount, scanButton, closeButton, backButton, coinsIcon, setting, collapse } =
  HeaderElementPreset;

export const HeaderElementPresetCombo = {
  cart: [{ key: 'cart', preset: cartCount }],
  search: [{ key: 'search', preset: searchButton }],
  searchAndCart: [
    { key: 'search', preset: searchButton },
    { key: 'cart', preset: cartCount },
  ],
  scanAndCart: [
    { key: 'scan', preset: scanButton },
    { key: 'cart', preset: cartCount },
  ],
  scan: [{ key: 'scan', preset: scanButton }],
  setting: [{ key: 'setting', preset: setting }],
  landingPage: [{ key: 'landing-page', preset: closeButton }],
  backButton: [{ key: 'back', preset: backButton }],
  coinsIcon: [{ key: 'coins', preset: coinsIcon }],
  contestRule: [{ key: 'contest-rule', preset: backButton }],
  collapse: [{ key: 'collapse', preset: collapse }],
} satisfies Record<string, HeaderElement[]>;

/** Data about the header that contains the elements. */
export type HeaderData = ClosableScreen & {
  theme?: ScreenTheme;
  useSmallIcon?: boolean;
  /**
   * For a screen with steps: the back button returns to the previous step, and the close button calls
   * `onStepIndicatorHeaderDismiss`.
   */
  stepIndicatorHeader?: boolean;
  decrementStepIndicator?: () => void;
  onStepIndicatorHeaderDismiss?: () => unknown;
};

const testIds = automation.id.NavigationBar;
const hasLightTheme = ({ theme }: HeaderData) => theme === ScreenTheme.light;

function BackButton({ host }: { host: HeaderData }) {
  const tr = useTr();
  return (
    <Icon
      source={hasLightTheme(host) ? imgRes.backDark : imgRes.backLight}
      automationId={testIds.BackButton}
      accessibilityLabel={tr.string(trKeys.ImageAltText.BACK_BUTTON)}
      // Unless the screen has steps, does the same as the phone's back key: if the screen has its own `onDismissOrPop`,
      // that function decides whether the screen closes.
      onDebouncedPress={() =>
        host.stepIndicatorHeader ? host.decrementStepIndicator?.() : closeScreen(host, !host.onDismissOrPop)
      }
    />
  );
}

function HeaderCloseButton({ host, onPress }: { host: HeaderData; onPress: () => unknown }) {
  const dark = host.useSmallIcon ? SvgRes.CloseSmallDark : SvgRes.CloseDark;
  return (
    <CloseButton
      SvgIcon={hasLightTheme(host) ? dark : SvgRes.CloseLight}
      automationId={testIds.CloseButton}
      onDebouncedPress={onPress}
    />
  );
}

function SearchButton({ host }: { host: HeaderData }) {
  const tr = useTr();
  return (
    <Icon
      SvgIcon={hasLightTheme(host) ? SvgRes.SearchDark : SvgRes.SearchLight}
      automationId={testIds.SearchButton}
      accessibilityLabel={tr.string(trKeys.ImageAltText.SEARCH_BUTTON)}
      onDebouncedPress={() => openSearch(host.componentId)}
    />
  );
}

type SmallButtonProps = { Drawing: Drawing; label: string; automationId?: string; onPress: () => unknown };

const SmallButton = ({ Drawing, label, automationId, onPress }: SmallButtonProps) => (
  <Touchable
    role="button"
    aria-label={label}
    hitSlop={10}
    testID={automationId}
    style={HeaderStyles.smallIconBox}
    onPress={onPress}
  >
    <Drawing aria-hidden />
  </Touchable>
);

export const trackScanIconPress = () =>
  void trackScan({ eventName: 'Scan Icon Clicked', actionDetail: NavigationService.currentScreen });

function ScanButton() {
  const tr = useTr();
  const scan = () => {
    trackScanIconPress();
    openScanner();
  };
  const label = tr.string(trKeys.ScanToLearn.SCAN_TO_LEARN_POP_UP_CTA);
  return <SmallButton Drawing={SvgRes.Scanner} label={label} automationId={testIds.ScanButton} onPress={scan} />;
}

function CollapseButton({ host }: { host: HeaderData }) {
  const tr = useTr();
  const label = tr.string(trKeys.ImageAltText.CLOSE_BUTTON);
  return <SmallButton Drawing={SvgRes.Collapse} label={label} onPress={() => closeScreen(host)} />;
}

function SettingsButton({ host: { componentId } }: { host: HeaderData }) {
  const tr = useTr();
  const name = 'SettingsScreen';
  return (
    <Icon
      SvgIcon={SvgRes.SettingsDark}
      accessibilityLabel={tr.string(trKeys.SvgRes.SettingsDark)}
      onDebouncedPress={() =>
        navPush(componentId, { name }).then(
          () => trackProfileOpenSubScreen(name),
          () => {},
        )
      }
    />
  );
}

const BagIcon = ({ preset }: { preset: CartCountPreset }) => (
  <CartCountContainer preset={preset} automationId={testIds.CartIcon} />
);

const renderNothing = () => null;

const elementsByPreset: Record<HeaderElementPreset, (host: HeaderData) => ReactNode> = {
  [HeaderElementPreset.backButton]: (host) => <BackButton host={host} />,
  [HeaderElementPreset.closeButton]: (host) => (
    <HeaderCloseButton
      host={host}
      onPress={() => (host.stepIndicatorHeader ? host.onStepIndicatorHeaderDismiss?.() : closeScreen(host))}
    />
  ),
  [HeaderElementPreset.noActionCloseButton]: (host) => (
    <HeaderCloseButton host={host} onPress={() => closeScreen(host, false)} />
  ),
  [HeaderElementPreset.closeButtonWithNavigation]: (host) => (
    <HeaderCloseButton host={host} onPress={() => closeScreen(host)} />
  ),
  [HeaderElementPreset.searchButton]: (host) => <SearchButton host={host} />,
  [HeaderElementPreset.cartCount]: (host) => (
    <BagIcon preset={hasLightTheme(host) ? CartCountPreset.dark : CartCountPreset.light} />
  ),
  [HeaderElementPreset.cartCountActive]: () => <BagIcon preset={CartCountPreset.active} />,
  [HeaderElementPreset.coinsIcon]: () => (
    <SvgRes.IconCoinsLight style={HeaderStyles.coins} testID={testIds.CoinsIcon} />
  ),
  [HeaderElementPreset.setting]: (host) => <SettingsButton host={host} />,
  [HeaderElementPreset.scanButton]: () => <ScanButton />,
  [HeaderElementPreset.collapse]: (host) => <CollapseButton host={host} />,
  [HeaderElementPreset.showModalNoAction]: renderNothing,
  [HeaderElementPreset.coinBalance]: renderNothing,
};

export function HeaderElementView({ element, host }: { element: HeaderElement; host: HeaderData }) {
  if (element.render) return element.render(host.componentId);
  return element.preset === undefined ? null : elementsByPreset[element.preset](host);
}

const exitPresets: Partial<Record<string, HeaderElementPreset>> = {
  push: HeaderElementPreset.backButton,
  showModal: HeaderElementPreset.closeButton,
  showActionableModal: HeaderElementPreset.noActionCloseButton,
};

/** The back or close button that fits how the screen was opened. Some screens have none. */
export function ExitButton({ host }: { host: HeaderData }) {
  const preset = exitPresets[host.navTransitionType ?? ''];
  return preset === undefined ? null : elementsByPreset[preset](host);
}
