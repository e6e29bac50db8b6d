import type { VellsClient } from '@/core/client';
import { env, isMerak } from '@/env';
import type {
  ContentList,
  DiscoveryFeed,
  ElevatedProductList,
  ElevatedProductPage,
  Entry,
  LandingPage,
  Maintenance,
  Navigation,
  RefundToolTip,
  SizeGuide,
} from '@/records/content';
import { createContentstackQuery } from './contentQuery';
import { combineFactories, operation, publicHeaders } from './operation';

type ContentRequest = {
  type: string;
  /** Fields that refer to other entries. The reply contains these entries in full. */
  include?: string[];
  limit?: number;
  extras?: Record<string, unknown>;
  /** True if India's edition reads this content type from the source of the other editions, not from its own. */
  isShared?: boolean;
  sendsCountry?: boolean;
};

/**
 * Creates an operation that fetches the newest entries of a content type. It returns only entries for the app's
 * country, and only those that match the optional condition.
 */
const createContentOperation = <Found extends Entry>({
  type,
  include,
  limit = 1,
  extras,
  isShared = false,
  sendsCountry = true,
}: ContentRequest) =>
  operation<[condition?: object], ContentList<Found>>({
    method: 'get',
    url: ({ apiConfig }) => {
      const { merakUrl, zozUrl } = env.app.cmsContentStack;
      return apiConfig.cmsBaseUrl + (isMerak && !isShared ? merakUrl : zozUrl);
    },
    query: (client, condition) => {
      const country = client.getAppCountry();
      return {
        content_type: type,
        locale: client.getLanguageCode(true),
        include,
        desc: 'publish_details.time',
        limit,
        ...extras,
        query: createContentstackQuery(country, condition && JSON.stringify(condition)),
        country: sendsCountry ? country : undefined,
      };
    },
    headers: publicHeaders,
    hasKeys: ['entries'],
  });

const storyModulesPath = 'scrolling_editorial_blocks.module_references.modules';
const linkedStoriesPath = `open_editoral_content.${storyModulesPath}`;

const fetchDiscoverApiFactory = createContentOperation<DiscoveryFeed>({
  type: 'vma_discovery_feed_v1',
  include: [`discovery_feed_layout.discovery_cards.card_link.link_action.open_editorial_content.${storyModulesPath}`],
});

export const fetchNavigationApiFactory = createContentOperation<Navigation>({
  type: 'vma_navigation_v1',
  include: [
    `links.${linkedStoriesPath}`,
    'links.child_links.child_links.child_links',
    `links.child_links.${linkedStoriesPath}`,
    `links.child_links.child_links.${linkedStoriesPath}`,
  ],
});

export const fetchElevatedPLPApiFactory = createContentOperation<ElevatedProductList>({
  type: 'vma_elevated_plp_v1',
  include: ['stories.story'],
  limit: 100,
  extras: { skip: 0 },
});

export const fetchPDPApiFactory = createContentOperation<ElevatedProductPage>({
  type: 'vma_elevated_pdp_v1',
  include: ['stories'],
});

export const fetchSizeGuideApiFactory = createContentOperation<SizeGuide>({
  type: 'size_guide_v1',
  limit: 100,
  extras: { include_count: true, skip: 0 },
});

const fetchLandingPages = createContentOperation<LandingPage>({
  type: 'vma_landing_page_v1',
  include: [`stories.${storyModulesPath}`],
  isShared: true,
});

/** The id comes from a link, so the page might not exist. The operation then returns an empty list. */
export const fetchLandingPageApiFactory = (client: VellsClient) => {
  const fetchPages = fetchLandingPages(client);
  return (landing_page_id: string) => fetchPages({ landing_page_id });
};

export const fetchMaintenanceApiFactory = createContentOperation<Maintenance>({ type: 'vma_maintenance_page_v1' });

export const fetchRefundToolTipApiFactory = createContentOperation<RefundToolTip>({
  type: 'customer_support_refund_status_tooltip_v1',
  isShared: true,
  sendsCountry: false,
});

export const cmsDataSourceFactory = combineFactories({
  fetchNavigation: fetchNavigationApiFactory,
  fetchDiscover: fetchDiscoverApiFactory,
  fetchElevatedPlp: fetchElevatedPLPApiFactory,
  fetchPDP: fetchPDPApiFactory,
  fetchSizeGuide: fetchSizeGuideApiFactory,
  fetchLandingPage: fetchLandingPageApiFactory,
  fetchMaintenance: fetchMaintenanceApiFactory,
  fetchRefundToolTip: fetchRefundToolTipApiFactory,
});
