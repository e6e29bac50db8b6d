export {
  createFacetKeyword,
  findDeepLink,
  gotoWebView,
  pushDeepLink,
  pushProductDisplayScreen,
  pushSpecificCategory,
} from './contentLinks';
export { showFeedback } from './feedback';
export { openDeeplink, toAppLink } from './openDeeplink';
export {
  getHelpFaqLanguage,
  getLocalizedLink,
  getWebViewProps,
  goToLink,
  Links,
  type SiteLink,
  trackAccountSettingsNavigation,
} from './siteLinks';
