import { createAndLogVellsError } from '@/core/errors';
import { hasEmptyValues } from '@/design/lapis/utilities/values';
import type { DiscoveryCard, DiscoveryFeed, PagedEditorial, ScrollingEditorial } from '@/records/content';
import { applyCarouselProps, carouselItemMapper, normalizeCarouselItems, setProductCarousel } from './carousels';
import { getOverlayColor, resolvePagedEditorial, resolveScrollingEditorial } from './editorials';
import type { FeedCardItem, FeedItem, FeedLink, FeedMedia, ResolvedEditorial } from './feedItems';
import { findDeepLink, generateDeepLink } from './links';
import { findMediaObj, resolveMedia } from './media';
import { CMSDTO, findContentType, getMeta, getValidRecords, isValidContentType } from './types';

const { CARD, CAROUSEL, PAGED, SCROLLING } = CMSDTO.DiscoveryContentType;

type CardContent = NonNullable<DiscoveryCard['discovery_card_content']>;

/**
 * Converts the Discover feed of the CMS into the items that the app shows, and collects the stories that its cards
 * open.
 */
export class DiscoveryService {
  items: FeedItem[];
  /** The key is the id that editors have given the card, or else the id of the card's link or story. */
  readonly pagedEditorials: Record<string, ResolvedEditorial> = {};
  readonly scrollingEditorials: Record<string, ResolvedEditorial> = {};

  constructor(readonly input: Partial<DiscoveryFeed> = {}) {
    this.items = getValidRecords(input.discovery_feed_layout?.[0]?.discovery_cards)
      .filter(this._isDefinedCard)
      .flatMap((card, index) => this._readCard(card, index) ?? []);
  }

  get data() {
    return this.input;
  }
  get locale() {
    return this.input.locale ?? 'en';
  }
  get uid() {
    return this.input.uid;
  }
  get countryRestrictions() {
    return this.input.country_restrictions ?? { region: null, allowed: [], not_allowed: [] };
  }

  /** Returns false for a card without a picture, so that the feed leaves it out. Product carousels need no picture. */
  _isDefinedCard({ product_carousel, discovery_card_content: content }: DiscoveryCard) {
    return Boolean(product_carousel) || !hasEmptyValues(content?.background_image_or_video_aem ?? {});
  }

  /** An incomplete card is left out, so that the rest of the feed is still shown. */
  _readCard(card: DiscoveryCard, index: number): FeedItem | undefined {
    try {
      return this._setFeedItem(card, index);
    } catch (error) {
      createAndLogVellsError({ devNote: `A card of the feed cannot be shown: ${card.uid}`, error });
    }
  }

  _setFeedItem(card: DiscoveryCard, index: number): FeedItem | undefined {
    const type = findContentType(card);
    if (!type) throw new Error('Invalid content type for Discovery Feed.');
    if (type === CARD) return this._setCard(card, index);
    return type === CAROUSEL ? setProductCarousel(card) : undefined;
  }

  _setCard(card: DiscoveryCard, index: number): FeedCardItem | undefined {
    const content = card.discovery_card_content;
    if (!content) return undefined;
    const source = findMediaObj(content.background_image_or_video_aem);
    const media = resolveMedia(source, { enableAudioControls: content.enable_audio_controls });
    const cardMedia =
      media && source?.adaptiveVideoSet ? { muted: true, paused: false, repeat: true, ...media } : media;
    return {
      uid: getMeta(card).uid,
      feedItemType: 'card',
      eyebrowText: content.eyebrow_text,
      headlineText: content.headline_text,
      mode: 'dark',
      link: this._setCardLink(card, cardMedia, index),
      media: cardMedia,
    };
  }

  _setCardLink(card: DiscoveryCard, sharedElement: FeedMedia | undefined, index: number): FeedLink | undefined {
    const source = card.card_link?.[0];
    const { uid } = getMeta(source);
    const editorial = source?.link_action?.open_editorial_content?.[0];
    const deepLinkCardId = this._getDeepLinkCardId(card.discovery_card_content, uid || editorial?.uid);
    const link = generateDeepLink(source, {
      _contentType: CARD,
      deepLinkCardId,
      feedItemType: 'card',
      index,
      sharedElement,
      title: card.title ?? '',
      uid,
    });
    if (!link || !editorial) return link;
    return { ...link, payload: this._setEditorialContent(editorial, card.discovery_card_content, deepLinkCardId) };
  }

  _getDeepLinkCardId(content: Partial<CardContent> = {}, fallback = '') {
    return content.deep_link_card_id || fallback;
  }

  _setEditorialContent(
    editorial: PagedEditorial | ScrollingEditorial,
    content: CardContent | undefined,
    cardId: string,
  ): ResolvedEditorial | undefined {
    const type = findContentType(editorial);
    if (type === PAGED) {
      this.pagedEditorials[cardId] = resolvePagedEditorial(editorial as PagedEditorial);
      return this.pagedEditorials[cardId];
    }
    if (type !== SCROLLING) return undefined;
    this.scrollingEditorials[cardId] = resolveScrollingEditorial(editorial as ScrollingEditorial, content);
    return this.scrollingEditorials[cardId];
  }

  static readonly findContentType = findContentType;
  static readonly isValidContentType = isValidContentType;
  static readonly _setMeta = getMeta;
  static readonly findMediaObj = findMediaObj;
  static readonly resolveMedia = resolveMedia;
  static readonly findDeepLink = findDeepLink;
  static readonly generateDeepLink = generateDeepLink;
  static readonly resolvePagedEditorial = resolvePagedEditorial;
  static readonly resolveScrollingEditorial = resolveScrollingEditorial;
  static readonly setProductCarousel = setProductCarousel;
  static readonly applyCarouselProps = applyCarouselProps;
  static readonly carouselItemMapper = carouselItemMapper;
  static readonly normalizeCarouselItems = normalizeCarouselItems;
  static readonly getOverlayColor = getOverlayColor;
}
