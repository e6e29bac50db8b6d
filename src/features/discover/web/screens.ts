export const webScreens = {
  WebViewScreen: () => (require('./WebViewScreen') as typeof import('./WebViewScreen')).WebViewScreen,
  PromoDetailsScreen: () =>
    (require('./PromoDetailsScreen') as typeof import('./PromoDetailsScreen')).PromoDetailsScreen,
  ContestRuleScreen: () => (require('./ContestRuleScreen') as typeof import('./ContestRuleScreen')).ContestRuleScreen,
};
