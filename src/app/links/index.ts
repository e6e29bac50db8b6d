export { DeepLinking, renewDeepLinking } from './deepLinking';
export { goToDeferredDeeplink, handleDeepLink } from './handleDeepLink';
export { applyWaitingPromo, recallWaitingPromo } from './promotion';
export { QuickActionHelper } from './quickActions';
