export {
  facetKeyword,
  findDeepLink,
  getDimensions,
  gotoWebView,
  pushDeepLink,
  pushDeepLink as gotoCustomLink,
  pushProductDisplayScreen,
  pushProductDisplayScreen as gotoPDP,
  pushSpecificCategory,
  pushSpecificCategory as gotoPLP,
} from './contentLinks';
export { showFeedback } from './feedback';
export { appLink, openDeeplink } from './openDeeplink';
export {
  getHelpFaqLanguage,
  getLocalizedLink,
  goToLink,
  Links,
  type SiteLink,
  trackAccountSettingsNavigation,
} from './siteLinks';
