import { type TextKey, type Texts, trKeys } from '@/i18n';
import type { DropsModule, DropTile } from '@/records/content';
import { getValidRecords } from '../content/types';

export type DropsSection = {
  /** Identifies the section, and is its name in analytics events. The shopper sees the title in `header`. */
  name: 'Live Now' | 'Coming Soon' | 'Past Drops';
  header?: { headline_text?: string; copy?: string };
  tiles: DropTile[];
};

/** Returns the current, the coming and the past drops. Empty sections are left out. */
export function getDropSections({
  configure_sections: headers,
  tiles_live_and_past,
  tiles_coming_soon,
}: Partial<DropsModule>): DropsSection[] {
  const out = getValidRecords(tiles_live_and_past);
  const sections: DropsSection[] = [
    { name: 'Live Now', header: headers?.section_live, tiles: out.filter((tile) => !tile.past_drop) },
    { name: 'Coming Soon', header: headers?.section_coming_soon, tiles: getValidRecords(tiles_coming_soon) },
    { name: 'Past Drops', header: headers?.section_past, tiles: out.filter((tile) => tile.past_drop) },
  ];
  return sections.filter(({ tiles }) => tiles.length > 0);
}

const badges: Readonly<Record<string, TextKey>> = {
  limited_edition: trKeys.ProductList.LIMITED_EDITION,
  online_exclusive: trKeys.ProductList.ONLINE_EXCLUSIVE,
  gold_loop_early_access: trKeys.ProductList.EARLY_ACCESS,
  gold_loop_member_exclusive: trKeys.ProductList.MEMBER_EXCLUSIVE,
};

export const getBadgeTextKey = ({ exclusivity }: DropTile): TextKey | undefined =>
  exclusivity ? (badges[exclusivity] ?? trKeys.ProductList.APP_EXCLUSIVE) : undefined;

/**
 * The text of a drop's button, which opens the collection or subscribes to a notification. Empty if there is no button.
 */
export function getButtonText(tile: DropTile, tr: Texts): string {
  const { cta_link_primary: link, push_notification_campaign_id: campaign, sold_out: isSoldOut } = tile;
  if (!link) return campaign ? tr.string(trKeys.Favorites.NOTIFY_ME).toUpperCase() : '';
  const fallback = isSoldOut
    ? tr.string(trKeys.ProductList.SOLD_OUT).toUpperCase()
    : tr.string(trKeys.Favorites.SHOP_NOW);
  return link.link_text_site || fallback;
}

/** The link to the collection. It also contains the title of the product list. */
export function getCollectionLink({ cta_link_primary: link, headline_text: name }: DropTile): string | undefined {
  const address = link?.link_url_app || link?.link_url_site;
  return address && `${address}${address.includes('?') ? '&' : '?'}headerTitle=${encodeURIComponent(name ?? '')}`;
}
