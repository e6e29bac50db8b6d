import { ignore } from '@/core/ignore';
import { navigation } from '@/platform/navigation';

/** Takes the questions away, and nothing that lies over or under them: a link may have opened a page. */
export const closeQuestions = (componentId: string, isAnimated = true) =>
  navigation
    .dismissModal(componentId, isAnimated ? undefined : { animations: { dismissModal: { enabled: false } } })
    .catch(() => navigation.popToRoot(componentId))
    .catch(ignore);
