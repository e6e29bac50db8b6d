/** The loader of each screen. The key is the name that opens the screen. */
export const screens = {
  ProfileScreen: () => (require('./profile/ProfileScreen') as typeof import('./profile/ProfileScreen')).ProfileScreen,
  SettingsScreen: () =>
    (require('./settings/SettingsScreen') as typeof import('./settings/SettingsScreen')).SettingsScreen,
  BenefitsDetailsScreen: () =>
    (require('./benefits/BenefitsDetailsScreen') as typeof import('./benefits/BenefitsDetailsScreen'))
      .BenefitsDetailsScreen,
  GoldLoopBenefitsScreen: () =>
    (require('./benefits/GoldLoopBenefitsScreen') as typeof import('./benefits/GoldLoopBenefitsScreen'))
      .GoldLoopBenefitsScreen,
  ImagePopUpScreen: () =>
    (require('./card/ImagePopUpScreen') as typeof import('./card/ImagePopUpScreen')).ImagePopUpScreen,
  MemberIDScreen: () => (require('./card/MemberIDScreen') as typeof import('./card/MemberIDScreen')).MemberIDScreen,
  RedeemVoucherScreen: () =>
    (require('./card/RedeemVoucherScreen') as typeof import('./card/RedeemVoucherScreen')).RedeemVoucherScreen,
  FullCoinHistoryScreen: () =>
    (require('./coins/FullCoinHistoryScreen') as typeof import('./coins/FullCoinHistoryScreen')).FullCoinHistoryScreen,
  GoldLoopCoinHistoryScreen: () =>
    (require('./coins/GoldLoopCoinHistoryScreen') as typeof import('./coins/GoldLoopCoinHistoryScreen'))
      .GoldLoopCoinHistoryScreen,
};
