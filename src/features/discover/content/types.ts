import pick from 'lodash/pick';
import { isRecord } from '@/core/isRecord';
import type { Entry } from '@/records/content';

/** The content types of a feed, and the fields that contain the body of each kind of story. */
export const CMSDTO = {
  DiscoveryContentType: {
    CARD: 'discovery_feed_card',
    CAROUSEL: 'product_carousel',
    PAGED: 'paged_editorial',
    SCROLLING: 'scrolling_editorial',
  },
  DiscoveryContentTypeKey: { paged_editorial: 'pages', scrolling_editorial: 'scrolling_editorial_blocks' },
} as const;
const { DiscoveryContentType } = CMSDTO;
export type DiscoveryContentType = (typeof DiscoveryContentType)[keyof typeof DiscoveryContentType];

/** The fields that every entry of the CMS has. */
export const discoveryEntryKeys = [
  '_in_progress',
  '_version',
  'ACL',
  'created_at',
  'created_by',
  'locale',
  'publish_details',
  'tags',
  'title',
  'uid',
  'updated_at',
  'updated_by',
] as const;

/** @public */
export const Discovery = {
  ContentType: DiscoveryContentType,
  ContentTypeKey: CMSDTO.DiscoveryContentTypeKey,
  entryKeys: discoveryEntryKeys,
};

const DeepLinkType = {
  CUSTOM: 'custom_deep_link',
  PRODUCT: 'product_id_deep_link',
  CATEGORY: 'category_deep_link',
  EDITORIAL: 'open_editorial_content',
} as const;
export type DeepLinkType = (typeof DeepLinkType)[keyof typeof DeepLinkType];

export const CSCMS = {
  DeepLinkType,
  /** If a link has several targets, the first one in this order is used. */
  DeepLinkTypes: Object.values(DeepLinkType),
  MediaFileType: { IMAGE: 'image', VIDEO: 'video' },
  /** A record with any of these fields is a picture or a video. */
  AEM_KEYS: [
    'authorData',
    'pxLength',
    'pxWidth',
    'duration',
    'displayFileType',
    'imageBaseUrl',
    'adaptiveVideoSet',
    'aspectRatioWidth',
    'aspectRatioLength',
    'mp4SizeLimitInKb',
  ],
} as const;

/** Returns the valid entries of a CMS list. Editors may leave some entries empty, or the whole list. */
export const getValidRecords = <Item>(list: Item[] | null | undefined): Item[] =>
  Array.isArray(list) ? list.filter(isRecord) : [];

export type Meta = Partial<Pick<Entry, 'title' | 'uid' | 'locale'>>;

/** Returns the title, the id and the locale of an entry. For a part of an entry, the id comes from `_metadata`. */
export function getMeta(source: unknown): Meta {
  const record = Array.isArray(source) ? source[0] : source;
  if (!isRecord(record)) return {};
  const meta = pick(record, discoveryEntryKeys) as Meta;
  const part = record._metadata;
  return meta.uid || !isRecord(part) ? meta : { ...meta, uid: part.uid as string | undefined };
}

export const isValidContentType = (type?: string): type is DiscoveryContentType =>
  Object.values(DiscoveryContentType).some((valid) => valid === type);

/** Returns "discovery_feed" for "vma_discovery_feed_v1", without the prefix and the version. */
export function getContentType({ _content_type_uid: uid }: Partial<Entry>): string | undefined {
  const name = typeof uid === 'string' && uid.split('_').slice(1, -1).join('_');
  if (!name) return undefined;
  return Object.hasOwn(DiscoveryContentType, name)
    ? DiscoveryContentType[name as keyof typeof DiscoveryContentType]
    : name;
}

/** Returns the content type of a record, or else the first valid content type inside the record. */
export function findContentType(record: unknown): string | undefined {
  if (!isRecord(record)) return undefined;
  const ownType = getContentType(record);
  if (ownType) return ownType;
  for (const value of Object.values(record)) {
    const type = Array.isArray(value) ? findFirstContentType(value) : findContentType(value);
    if (isValidContentType(type)) return type;
  }
  return undefined;
}

function findFirstContentType(list: unknown[]): string | undefined {
  for (const element of list) {
    const type = findContentType(element);
    if (type) return type;
  }
  return undefined;
}
