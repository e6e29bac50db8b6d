const loadStateStoreScreen = () =>
  (require('./StateStoreScreen') as typeof import('./StateStoreScreen')).StateStoreScreen;

/** The screens of this folder by name. Each module is only loaded when its screen is opened. */
export const screens = {
  VellsDevMenuScreen: () =>
    (require('./VellsDevMenuScreen') as typeof import('./VellsDevMenuScreen')).VellsDevMenuScreen,
  FeatureFlagOverridesScreen: () =>
    (require('./FeatureFlagOverridesScreen') as typeof import('./FeatureFlagOverridesScreen'))
      .FeatureFlagOverridesScreen,
  DebuggingHelpersScreen: () =>
    (require('./DebuggingHelpersScreen') as typeof import('./DebuggingHelpersScreen')).DebuggingHelpersScreen,
  StateStoreScreen: loadStateStoreScreen,
  ReduxStoreScreen: loadStateStoreScreen,
  SimulateLocationScreen: () =>
    (require('./SimulateLocationScreen') as typeof import('./SimulateLocationScreen')).SimulateLocationScreen,
};
