import type { GeofenceEvents } from '@/platform/geofencing';
import type { Feature } from '@/records/baseStore';
import { createCustomSlice } from '../scheme/slice';
import { storePrefixes } from './prefixes';

export const AppMode = {
  DEFAULT: 0,
  IN_STORE_CHECKOUT: 1,
  CONTACTLESS: 2,
  0: 'DEFAULT',
  1: 'IN_STORE_CHECKOUT',
  2: 'CONTACTLESS',
} as const;
export type AppMode = 0 | 1 | 2;

type Global = {
  /** True once the launch is complete. */
  isAppReady: boolean;
  /** True if the account was just created. */
  isUserFirstTime: boolean;
  hasSurveyShown: boolean;
  /** A link that the app follows after its start or after a sign-in. */
  deferredDeepLink: string;
  appMode?: { mode: AppMode };
  /** Set while the shopper is in a store. */
  storeMode?: GeofenceEvents;
};
export const { actionCreators: globalActionCreators, reducer: globalReducer } = createCustomSlice({
  prefix: storePrefixes.appGlobal,
  initialState: {
    isAppReady: false,
    isUserFirstTime: false,
    hasSurveyShown: false,
    deferredDeepLink: '',
  } as Global,
  customActions: {
    markAppAsReady: { type: 'MARK_APP_AS_READY', field: 'isAppReady' },
    firstTimeUser: { type: 'FIRST_TIME_USER', field: 'isUserFirstTime' },
    surveyShown: { type: 'SURVEY_SHOWN', field: 'hasSurveyShown' },
    deferredDeepLink: { type: 'DEFERRED_DEEP_LINK', field: 'deferredDeepLink' },
    appMode: { type: 'APP_MODE', field: 'appMode' },
    storeMode: { type: 'STORE_MODE', field: 'storeMode' },
  },
});

type DevTools = { featureFlagOverrides: Feature[] };
export const { actionCreators: devToolsActionCreators, reducer: devToolsReducer } = createCustomSlice({
  prefix: storePrefixes.devTools,
  initialState: { featureFlagOverrides: [] } as DevTools,
  customActions: {
    setDevTools: { type: 'SET_DEV_TOOLS', change: (_devTools, settings: DevTools) => settings },
    addFeatureFlagOverride: {
      type: 'ADD_FEATURE_FLAG_OVERRIDE',
      change: ({ featureFlagOverrides }, override: Feature) => ({
        featureFlagOverrides: [...featureFlagOverrides, override],
      }),
    },
    removeFeatureFlagOverride: {
      type: 'REMOVE_FEATURE_FLAG_OVERRIDE',
      change: ({ featureFlagOverrides }, name: string) => ({
        featureFlagOverrides: featureFlagOverrides.filter(({ feature }) => feature !== name),
      }),
    },
  },
});

/** Abandoned products, searches and bags, for reminders. */
export type Abandonment = {
  /** Product codes, the last viewed one at the end. */
  ABANDONED_PDP: string[];
  ABANDONED_SEARCH: string | false;
  ABANDONED_CART: string | false;
  ABANDONED_CHECKOUT: string | false;
};
/** Some misspelt names are kept, because other code uses them. */
export const { actionCreators: abandonmentActionCreators, reducer: abandonmentReducer } = createCustomSlice({
  prefix: storePrefixes.abandonment,
  initialState: {
    ABANDONED_PDP: [],
    ABANDONED_SEARCH: false,
    ABANDONED_CART: false,
    ABANDONED_CHECKOUT: false,
  } as Abandonment,
  customActions: {
    setAbanonmentPDP: { type: 'ABANDONMENT_SET_PDP', field: 'ABANDONED_PDP' },
    setAbanonmentSearch: { type: 'ABANDONMENT_SET_SEARCH', field: 'ABANDONED_SEARCH' },
    setAbanonmentCart: { type: 'ABANDONMENT_SET_CART', field: 'ABANDONED_CART' },
    setAbandonmentCheckout: { type: 'ABANDONMENT_SET_CHECKOUT', field: 'ABANDONED_CHECKOUT' },
    removePDPItem: { type: 'CLEAR_PDP_ABANDONMENT', change: () => ({ ABANDONED_PDP: [] }) },
    removeSearchItem: { type: 'CLEAR_SEARCH_ABANDONMENT', change: () => ({ ABANDONED_SEARCH: false as const }) },
    removeCartItem: { type: 'CLEAR_CART_ABANDONMENT', change: () => ({ ABANDONED_CART: false as const }) },
    removeCheckout: { type: 'CLEAR_CHECKOUT_ABANDONMENT', change: () => ({ ABANDONED_CHECKOUT: false as const }) },
  },
});
