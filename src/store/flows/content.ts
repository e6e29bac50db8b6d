import { isRecord } from '@/core/isRecord';
import { vellsDataSource } from '@/data';
import { deleteMessage, setMessageRead } from '@/data/contentCards';
import type { DropsModule } from '@/records/content';
import { flow } from '../flow';
import { brazeActionCreators, cmsActionCreators } from '../slices/content';
import { fetchContentCardsChainActionCreator } from './launch';

const isDropsModule = (module: unknown): module is DropsModule =>
  isRecord(module) && module._content_type_uid === 'module_drops_v1';

/** Returns the content modules of all stories that the navigation links to. */
function findModules(content: unknown): unknown[] {
  if (Array.isArray(content)) return content.flatMap(findModules);
  if (!isRecord(content)) return [];
  if ('modules' in content) return Array.isArray(content.modules) ? content.modules : [];
  return Object.values(content).flatMap(findModules);
}

export const fetchNavigationActionCreator = flow({
  request: cmsActionCreators.fetchNavigationDetail,
  call: () => vellsDataSource.cms.fetchNavigation(),
  result: ({ entries }) => entries ?? [],
  data: (_entries, navigationDetail) => ({
    navigationDetail,
    upcomingDrops: findModules(navigationDetail.entries).find(isDropsModule),
  }),
});

export const fetchDiscoverActionCreator = flow({
  request: cmsActionCreators.fetchDiscoverDetail,
  call: () => vellsDataSource.cms.fetchDiscover(),
  data: (discoverDetail) => ({ discoverDetail }),
});

export const fetchPDPActionCreator = flow({
  request: cmsActionCreators.fetchPDPDetail,
  call: () => vellsDataSource.cms.fetchPDP(),
  result: ({ entries }) => entries ?? [],
  data: (_entries, pdpDetail) => ({ pdpDetail }),
});

export const fetchRefundToolTipActionCreator = flow({
  request: cmsActionCreators.fetchRefundToolTip,
  call: () => vellsDataSource.cms.fetchRefundToolTip(),
  result: ({ entries }) => entries ?? [],
  data: (_entries, refundToopTipDetails) => ({ refundToopTipDetails }),
});

export const setReadMessageChainActionCreator = flow({
  request: brazeActionCreators.setReadMessage,
  call: (id: string) => setMessageRead(id),
  result: (_reply, dispatch) => fetchContentCardsChainActionCreator(dispatch),
});

export const deleteMessageChainActionCreator = flow({
  request: brazeActionCreators.deleteMessage,
  call: (id: string) => deleteMessage(id),
  result: (_reply, dispatch) => fetchContentCardsChainActionCreator(dispatch),
});
