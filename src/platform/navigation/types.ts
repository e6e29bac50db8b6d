import type { ComponentType } from 'react';
import type { ColorValue, ImageSourcePropType } from 'react-native';

export type TopBarButton = { id: string; text?: string; icon?: ImageSourcePropType };
type AnimationOptions = { enabled?: boolean; sharedElementTransitions?: object[] };
export type Orientation = 'portrait' | 'landscape';

/** What a screen can configure outside its own content, such as the top bar and its tab. */
export type Options = {
  topBar?: {
    visible?: boolean;
    drawBehind?: boolean;
    title?: { text?: string; alignment?: 'center' | 'fill' };
    leftButtons?: TopBarButton[];
    rightButtons?: TopBarButton[];
  };
  statusBar?: {
    style?: 'light' | 'dark';
    backgroundColor?: ColorValue;
    translucent?: boolean;
    drawBehind?: boolean;
    animate?: boolean;
  };
  layout?: {
    backgroundColor?: ColorValue;
    componentBackgroundColor?: ColorValue;
    orientation?: Orientation | Orientation[];
  };
  bottomTab?: {
    icon?: ImageSourcePropType;
    selectedIcon?: ImageSourcePropType;
    text?: string;
    iconColor?: ColorValue;
    selectedIconColor?: ColorValue;
    textColor?: ColorValue;
    selectedTextColor?: ColorValue;
    fontFamily?: string;
    fontSize?: number;
    badge?: string;
    badgeColor?: ColorValue;
    testID?: string;
  };
  bottomTabs?: {
    visible?: boolean;
    animate?: boolean;
    titleDisplayMode?: 'alwaysShow' | 'alwaysHide' | 'showWhenActive';
    /**
     * `currentTabIndex` and `currentTabId` select a tab. They can be merged into the options of any screen in the tabs.
     */
    currentTabIndex?: number;
    currentTabId?: string;
  };
  modalPresentationStyle?: 'fullScreen' | 'popover' | 'overCurrentContext';
  animations?: {
    push?: AnimationOptions;
    pop?: AnimationOptions;
    showModal?: AnimationOptions;
    dismissModal?: AnimationOptions;
  };
  overlay?: { interceptTouchOutside?: boolean };
  /** True for a screen in a modal that cannot be dismissed yet. Only `setRoot` removes that modal. */
  staysOpen?: boolean;
  /** Other options are accepted and have no effect. */
  [other: string]: unknown;
};

export type Props = object;
export type Component = { name: string; id?: string; passProps?: Props; options?: Options };
export type ComponentLayout = { component: Component };
export type Stack = { id?: string; children: ComponentLayout[]; options?: Options };
export type StackLayout = { stack: Stack };
export type Root = StackLayout | { bottomTabs: { id?: string; children: StackLayout[]; options?: Options } };

export type ScreenProps = { componentId: string };
export type LoadedScreen = {
  // `never` allows components with any props, because each screen has its own.
  component: ComponentType<never>;
  /** The screen's default options, or a function that returns them for its props. */
  options?: Options | ((props: Props & ScreenProps) => Options);
};

/**
 * The layout that a navigation event contains. Screens and stacks without an id from the caller have a generated one.
 */
export type LayoutNode = {
  id: string;
  type: 'Stack' | 'Component' | 'BottomTabs';
  children: LayoutNode[];
  name?: string;
};

export type CommandName =
  | 'setRoot'
  | 'push'
  | 'pop'
  | 'popTo'
  | 'popToRoot'
  | 'setStackRoot'
  | 'showModal'
  | 'dismissModal'
  | 'dismissAllModals'
  | 'showOverlay'
  | 'dismissOverlay';
export type CommandParams = { commandId: string; componentId?: string; layout?: LayoutNode };
export type ScreenEvent = { componentId: string; componentName: string; passProps: Props };

export type NavigationEvents = {
  appLaunched: [];
  command: [name: CommandName, params: CommandParams];
  commandCompleted: [event: { commandId: string; commandName: CommandName; params: CommandParams }];
  didAppear: [event: ScreenEvent];
  didDisappear: [event: ScreenEvent];
  tabSelected: [event: { selectedTabIndex: number; unselectedTabIndex: number; byUser: boolean }];
  modalDismissed: [event: { componentId: string; componentName: string; uncoveredId: string }];
  buttonPressed: [event: { componentId: string; buttonId: string }];
};

/** The view that `bind` connects to the events of its screen. */
export type BoundView = {
  props?: { componentId?: string };
  didAppear?(event: ScreenEvent): void;
  didDisappear?(event: ScreenEvent): void;
  navigationButtonPressed?(event: { buttonId: string }): void;
};

export type Snapshot = { root?: LayoutNode; modals: LayoutNode[]; overlays: LayoutNode[]; front?: string };
