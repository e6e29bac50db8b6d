export { DeepLinking, renewDeepLinking } from './deepLinking';
export { goToDeferredDeeplink, handleDeepLink } from './handleDeepLink';
export { QuickActionHelper } from './quickActions';
