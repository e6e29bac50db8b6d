/** Content that editors have written. The newest entries come first. */
export type ContentList<Entry> = { entries: Entry[]; count?: number };

export type Entry = {
  uid: string;
  title: string;
  locale?: string;
  _content_type_uid?: string;
  /** If this is absent, the entry is for all countries. */
  country_restrictions?: { region: string | null; allowed: string[]; not_allowed: string[] };
};

type Block = { _metadata: { uid: string } };

export type MediaRecord = {
  displayFileType: 'IMAGE' | 'VIDEO';
  /** Ends with a query, so that a parameter for the width can be added. */
  imageBaseUrl: string;
  pxWidth: number;
  pxLength: number;
  aspectRatioWidth?: number;
  aspectRatioLength?: number;
  adaptiveVideoSet?: { pxWidth: number; pxLength: number; scene7VideoUrl: string }[];
  hlsVideoUrl?: string;
};

export type FacetRecord = { facet_type: string; facet_value: string };

/** Only one of these fields has a value. */
export type LinkAction = {
  custom_deep_link?: string;
  product_id_deep_link?: string;
  category_deep_link?: { category_id: string; facets: FacetRecord[] };
  open_editorial_content?: (PagedEditorial | ScrollingEditorial)[];
};

export type LinkRecord = Block & { link_text: string; link_action?: LinkAction };

export type Maintenance = Entry & {
  configuration: { forced_version: string; soft_upgrade_version: string };
  user_message: { headline_text: string; copy: string };
};

export type NavigationType =
  | 'vma_nav_deep_link_product_v1'
  | 'vma_nav_deep_link_category_v1'
  | 'vma_nav_deep_link_custom_v1'
  | 'vma_nav_expandable_link_v1'
  | 'vma_nav_editorial_link_v1';

export type NavigationLink = Entry & {
  _content_type_uid: NavigationType;
  link_text?: string;
  child_links?: NavigationLink[];
  image_aem?: Pick<MediaRecord, 'imageBaseUrl' | 'pxWidth' | 'pxLength'>;
  related_category_id?: string;
  product_link?: { product_id: string; link_text: string };
  category_link?: { category_id: string; link_text: string; facets: FacetRecord[] };
  custom_deep_link?: { deep_link?: string; link_text?: string };
  /** The misspelling is intentional: the back end uses it. */
  open_editoral_content?: ScrollingEditorial[];
};

export type Navigation = Entry & { links: NavigationLink[] };

export type DropTile = Block & {
  headline_text: string;
  copy: string;
  image_video_aem: Pick<MediaRecord, 'imageBaseUrl'>;
  exclusivity?: string;
  cta_link_primary?: { link_text_site: string; link_url_app: string; link_url_site: string };
  sold_out?: boolean;
  push_notification_campaign_id?: string;
  past_drop?: boolean;
};

type SectionHeader = { headline_text: string; copy: string };

export type DropsModule = Entry & {
  _content_type_uid: 'module_drops_v1';
  configure_sections: Record<'section_live' | 'section_coming_soon' | 'section_past', SectionHeader>;
  tiles_live_and_past: DropTile[];
  tiles_coming_soon: DropTile[];
};

export type ProductCarousel = Block & {
  category_id: string;
  category_facets: FacetRecord[];
  hide_category_deep_link?: boolean;
  link_text_optional?: string;
  headline_text?: string;
  eyebrow_text?: string;
};

export type DiscoveryCard = Entry & {
  discovery_card_content?: {
    eyebrow_text: string;
    headline_text: string;
    background_image_or_video_aem: { image_or_video_aem: MediaRecord };
    enable_audio_controls: boolean;
    deep_link_card_id: string;
  };
  card_link?: LinkRecord[];
  product_carousel?: ProductCarousel;
};

export type DiscoveryFeed = Entry & { discovery_feed_layout: { discovery_cards: DiscoveryCard[] }[] };

export type PagedEditorial = Entry & {
  pages: (Block & {
    background_media: MediaRecord;
    overlay_color: string;
    eyebrow_text: string;
    eyebrow_color?: string;
    headline_text: string;
    headline_color?: string;
    cta_link?: LinkRecord;
  })[];
};

export type Sweepstakes = Block & {
  sweepstakes_id: string;
  rules_modal_link_text: string;
  rules_modal: ({ copy: { copy: string } } | { link: { custom_deep_link: string } })[];
} & Record<
    'enter_sweepstakes' | 'max_entries_confirmation' | 'success_confirmation' | 'error_confirmation',
    SectionHeader
  >;

type MediaBlock = Block & { media_alt_text: string; enable_audio_controls?: boolean };

/** Each block has exactly one field, and its name is the type of the block. */
export type EditorialBlock = {
  module_references?: Block & { modules: (Entry | DropsModule)[] };
  product_carousel?: ProductCarousel;
  sweepstakes_contest?: Sweepstakes;
  full_height_media?: MediaBlock & { full_height_media: MediaRecord };
  half_height_media?: MediaBlock & { half_height_media: MediaRecord };
  /** The height, for example "40px". The app only uses the digits. */
  spacer?: Block & { spacer: string };
  cta_link?: LinkRecord;
  copy?: Block & { copy_rich_text: string };
};

export type ScrollingEditorial = Entry & { scrolling_editorial_blocks: EditorialBlock[] };

export type LandingPage = Entry & { landing_page_id: string; stories: ScrollingEditorial[] };

export type ElevatedProductPage = Entry & { stories: ScrollingEditorial[] };

export type ElevatedProductList = Entry & {
  category_id: string;
  header: {
    eyebrow_text: string;
    headline_text: string;
    background_media: MediaRecord;
    deep_link?: LinkRecord;
  };
};

/** `chart_container` contains an HTML table. */
export type SizeChart = { chart_title: string; chart_container: string };

export type SizeGuide = Entry & {
  size_guide_id: string;
  imperial_measurements: { charts_imperial: SizeChart[] };
  metric_measurements: { charts_metric: SizeChart[] };
  international_conversions?: SizeChart;
  measurement_instructions?: { text_container: string; image?: { url: string } };
};

/** Texts that say when the refund or the new product arrives, for each way to return a product. */
export type RefundToolTip = Entry &
  Partial<
    Record<
      'in_store_return_message' | 'zipper_happy_returns_message' | 'narvar_return_message' | 'narvar_exchange_message',
      { copy: string }
    >
  >;
