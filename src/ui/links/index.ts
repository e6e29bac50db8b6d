export {
  facetKeyword,
  findDeepLink,
  gotoWebView,
  pushDeepLink,
  pushProductDisplayScreen,
  pushSpecificCategory,
} from './contentLinks';
export { showFeedback } from './feedback';
export { appLink, openDeeplink } from './openDeeplink';
export {
  getHelpFaqLanguage,
  getLocalizedLink,
  goToLink,
  Links,
  pageOf,
  type SiteLink,
  trackAccountSettingsNavigation,
} from './siteLinks';
