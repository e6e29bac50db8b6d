import type { GeofenceEvents } from '@/platform/geofencing';
import type { BaseStore, Feature } from '@/records/baseStore';
import type { Cart } from '@/records/cart';
import type { Favourites } from '@/records/favourites';
import type { User } from '@/records/user';

/** The part of the Redux state that folders below `src/store` may read. */
export type CoreState = {
  appGlobal: { isAppReady: boolean; hasSurveyShown: boolean; deferredDeepLink: string; storeMode?: GeofenceEvents };
  /** Empty until the first successful fetch. */
  baseStore: { data: Partial<BaseStore> };
  /** Has no `uid` for guests. */
  user: { data: Partial<User> };
  /** Empty until the first successful fetch, and after an order. */
  cart: { data: Partial<Cart> };
  favorites: { data: Partial<Favourites> & { data?: { entries?: unknown[] }[] } };
  devTools: { featureFlagOverrides: Feature[] };
};

export type TabKey = 'DISCOVER' | 'COMMERCE' | 'FAVORITES' | 'BAG' | 'PROFILE';

export type ConfirmPopup = {
  message?: string;
  subMessage?: string;
  description?: string;
  confirmText?: string;
  cancelText?: string;
  showCancelIcon?: boolean;
};

/**
 * Functions of higher folders that lower folders may call but not import. The app sets all of them at start-up, and
 * tests set those that they need.
 */
export type Runtime = {
  getState: () => CoreState;
  dispatch: (action: { type: string }) => unknown;

  /**
   * Continues the app start after the shopper has signed in on the intro screen, or restarts the app if its tabs were
   * already open.
   */
  onLaunch: () => Promise<void>;
  fetchLaunchData: (parameters?: { tab: TabKey }) => Promise<void>;
  fetchDataAfterGuestSignIn: () => Promise<void>;
  onResume: () => Promise<User | undefined>;
  hardRestart: (keepUser?: boolean) => Promise<void>;

  setActiveTab: (tab: TabKey, componentId: string) => void;
  /** Puts a cart that was just fetched into the Redux state. */
  setCart: (cart: Cart) => void;
  /** Merges a guest's cart into the member's cart. */
  mergeCart: (carts: { oldCartId: string; toMergeCartGuid: string }) => Promise<Cart | undefined>;
  refreshBottomTabs: () => void;
  /** Subscribes to links again. Called after a change of language. */
  renewDeepLinking: () => void;
  handleDeepLink: (link: string) => Promise<void>;

  checkForMaintenance: (force?: boolean) => Promise<unknown>;
  checkOnboardingStatus: (user: Partial<User>) => Promise<void>;
  showReviewModal: (force?: boolean) => Promise<void>;
  showQualtricsSurvey: () => Promise<void>;
  /** Resolves to true if the shopper confirms. */
  showConfirmPopup: (popup?: ConfirmPopup, options?: { cancelOnBackPressed: boolean }) => Promise<boolean>;
};

const stateBeforeStart: CoreState = {
  appGlobal: { isAppReady: false, hasSurveyShown: false, deferredDeepLink: '' },
  baseStore: { data: {} },
  user: { data: {} },
  cart: { data: {} },
  favorites: { data: {} },
  devTools: { featureFlagOverrides: [] },
};

export const runtime = { getState: () => stateBeforeStart } as Runtime;

export const fillRuntime = (calls: Partial<Runtime>): void => {
  Object.assign(runtime, calls);
};
