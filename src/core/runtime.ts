import type { GeofenceEvents } from '@/platform/geofencing';
import type { BaseStore, Feature } from '@/records/baseStore';
import type { Cart } from '@/records/cart';
import type { Favourites } from '@/records/favourites';
import type { User } from '@/records/user';

/** What the services below the store read of it. */
export type CoreState = {
  appGlobal: { isAppReady: boolean; hasSurveyShown: boolean; deferredDeepLink: string; storeMode?: GeofenceEvents };
  /** Empty until the first successful fetch. */
  baseStore: { data: Partial<BaseStore> };
  /** Without a `uid` for guests. */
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

/** Calls that run upwards by nature: the app fills them in at start, tests fill in what they need. */
export type Runtime = {
  getState: () => CoreState;
  dispatch: (action: { type: string }) => unknown;

  /** What an introduction over the tabs calls when somebody has signed in there. */
  onLaunch: () => Promise<void>;
  fetchLaunchData: (parameters?: { tab: TabKey }) => Promise<void>;
  fetchDataAfterGuestSignIn: () => Promise<void>;
  onResume: () => Promise<User | undefined>;
  hardRestart: (keepUser?: boolean) => Promise<void>;

  setActiveTab: (tab: TabKey, componentId: string) => void;
  /** Stores a cart that had to be fetched on the way to something else. */
  keepCart: (cart: Cart) => void;
  /** The flow that moves a guest's cart into the member's. */
  mergeCart: (carts: { oldCartId: string; toMergeCartGuid: string }) => Promise<Cart | undefined>;
  refreshBottomTabs: () => void;
  /** Listens for links anew, so that they follow a changed language. */
  renewDeepLinking: () => void;
  handleDeepLink: (link: string) => Promise<void>;

  checkForMaintenance: (force?: boolean) => Promise<unknown>;
  checkOnboardingStatus: (user: Partial<User>) => Promise<void>;
  showReviewModal: (force?: boolean) => Promise<void>;
  showQualtricsSurvey: () => Promise<void>;
  /** True when the person confirms. */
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
