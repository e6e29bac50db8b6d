import { createAndLogVellsError } from '@/core/errors';
import { DiscoveryService, FeedStack, useDeepLinks } from '@/features/discover';
import { chainActionCreators, type Dispatch, useAppDispatch } from '@/store';
import { Spinner } from '@/ui/controls';
import { useLoadedValue } from '../page/useLoadedValue';
import type { SectionProps } from './section';

async function fetchStory(dispatch: Dispatch) {
  try {
    const [newest] = await chainActionCreators().cms.fetchPDP(dispatch);
    const story = newest?.stories?.[0];
    return (story && DiscoveryService.resolveScrollingEditorial(story).data) ?? [];
  } catch (error) {
    createAndLogVellsError({ devNote: 'Could not fetch editorial data from cms for ElevatedPDP', error });
    return [];
  }
}

/** The newest CMS story, shown at the end of some product pages. */
export function ElevatedPDP({ componentId }: SectionProps) {
  const dispatch = useAppDispatch();
  const blocks = useLoadedValue('story', () => fetchStory(dispatch));
  useDeepLinks();
  if (!blocks) return <Spinner />;
  // The whole page scrolls, so the story must not scroll separately.
  return blocks.length > 0 ? <FeedStack componentId={componentId} data={blocks} scrollEnabled={false} /> : null;
}
