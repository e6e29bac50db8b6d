import { ignore } from '@/core/ignore';
import { navigation } from '@/platform/navigation';

/** Closes only the onboarding questions. A deep link may have opened another screen above or below them. */
export const closeQuestions = (componentId: string, isAnimated = true) =>
  navigation
    .dismissModal(componentId, isAnimated ? undefined : { animations: { dismissModal: { enabled: false } } })
    .catch(() => navigation.popToRoot(componentId))
    .catch(ignore);
