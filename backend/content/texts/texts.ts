type Card = { eyebrow: string; headline: string; link: string };
type Heading = [headline: string, copy: string];

/** Copy has the few elements that stories know. */
export type StoryTexts = Card & {
  copy: string[];
  /** What the pictures show, for those who don't see them. */
  cover: string;
  detail: string;
  products?: string;
  shop: string;
};

/** What the editors write, in one language. */
export type Texts = {
  all: string;
  menu: { allOf(name: string): string; everythingFor(name: string): string };
  carousels: Record<'men' | 'women' | 'dresses' | 'shirts', string>;
  cards: Record<'denim' | 'coast' | 'road' | 'flannel' | 'kids' | 'nextDrop', Card>;
  stories: Record<'trucker' | 'tailor' | 'selvedge' | 'indigo' | 'members', StoryTexts>;
  fits: Card & Record<'wide' | 'straight' | 'relaxed', Card>;
  sweepstakes: { rulesLink: string; rules: string } & Record<'enter' | 'full' | 'success' | 'error', Heading>;
  drops: { title: string; shop: string } & Record<'live' | 'coming' | 'past', Heading> &
    Record<'indigo' | 'wide' | 'flannel' | 'dark' | 'patched', Heading>;
  lists: Record<'men' | 'women' | 'dresses' | 'kids', Heading>;
};
