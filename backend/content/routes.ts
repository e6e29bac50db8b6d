import type { ContentList, Entry, Maintenance, RefundToolTip } from '../../src/records/content.ts';
import { type Call, numberParameter, refusal } from '../http/call.ts';
import { parseRecord } from '../http/fields.ts';
import type { Routes } from '../http/router.ts';
import { requireAppHeaders } from '../members/session.ts';
import { type Condition, matchesCondition } from './conditions.ts';
import { discoveryFeed, elevatedProductLists } from './feed.ts';
import { type ContentContext, createContentContext } from './media.ts';
import { navigation } from './navigation.ts';
import { sizeGuides } from './sizeGuides.ts';
import { elevatedProductPages, landingPages } from './stories.ts';

const maintenance: Maintenance = {
  uid: 'maintenance',
  title: 'Maintenance',
  configuration: { forced_version: '1.0.0', soft_upgrade_version: '1.0.0' },
  user_message: { headline_text: '', copy: '' },
};

const refundToolTip: RefundToolTip = {
  uid: 'refund-tool-tip',
  title: 'Refunds',
  in_store_return_message: {
    copy: 'The store has given your money back. Your bank may need up to ten days to show it.',
  },
  zipper_happy_returns_message: { copy: 'Refunds reach your account within ten days after your return has arrived.' },
  narvar_return_message: { copy: 'We refund you within 15 business days after the carrier has taken your parcel.' },
  narvar_exchange_message: { copy: 'The other size leaves our warehouse as soon as the carrier has your parcel.' },
};

const contentTypes: Record<string, (context: ContentContext) => Entry[]> = {
  vma_maintenance_page_v1: () => [maintenance],
  vma_navigation_v1: navigation,
  vma_discovery_feed_v1: discoveryFeed,
  vma_elevated_plp_v1: elevatedProductLists,
  vma_elevated_pdp_v1: elevatedProductPages,
  vma_landing_page_v1: landingPages,
  size_guide_v1: sizeGuides,
  customer_support_refund_status_tooltip_v1: () => [refundToolTip],
};

function parseCondition({ query }: Call): Condition {
  const text = query.get('query');
  const condition = text ? parseRecord(text) : {};
  if (!condition) throw refusal('ValidationError', 'The query is no JSON');
  return condition;
}

function readContent(call: Call): ContentList<Entry> {
  requireAppHeaders(call);
  const { query, shop } = call;
  const type = query.get('content_type') ?? '';
  if (!Object.hasOwn(contentTypes, type)) throw refusal('ValidationError', `There is no content type ${type}`, 422);
  const condition = parseCondition(call);
  const context = createContentContext(
    shop.origin,
    query.get('locale') ?? undefined,
    query.get('country') ?? undefined,
  );
  const entries = (contentTypes[type]?.(context) ?? []).filter((entry) => matchesCondition(entry, condition));
  const from = numberParameter(call, 'skip', 0);
  return {
    entries: entries.slice(from, from + numberParameter(call, 'limit', 100)),
    ...(query.get('include_count') === 'true' && { count: entries.length }),
  };
}

export const contentRoutes: Routes = { 'GET /': readContent };
