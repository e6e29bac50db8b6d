type CardTexts = { eyebrow: string; headline: string; link: string };
type Heading = [headline: string, copy: string];

/** `copy` is HTML with the few elements that stories support. */
export type StoryTexts = CardTexts & {
  copy: string[];
  /** Descriptions of the story's two pictures, for shoppers who cannot see them. */
  cover: string;
  detail: string;
  products?: string;
  shop: string;
};

/** All editorial texts of the content service, in one language. */
export type Texts = {
  all: string;
  menu: { allOf(name: string): string; everythingFor(name: string): string };
  carousels: Record<'men' | 'women' | 'dresses' | 'shirts', string>;
  cards: Record<'denim' | 'coast' | 'road' | 'flannel' | 'kids' | 'nextDrop', CardTexts>;
  stories: Record<'trucker' | 'tailor' | 'selvedge' | 'indigo' | 'members', StoryTexts>;
  fits: CardTexts & Record<'wide' | 'straight' | 'relaxed', CardTexts>;
  sweepstakes: { rulesLink: string; rules: string } & Record<'enter' | 'full' | 'success' | 'error', Heading>;
  drops: { title: string; shop: string } & Record<'live' | 'coming' | 'past', Heading> &
    Record<'indigo' | 'wide' | 'flannel' | 'dark' | 'patched', Heading>;
  lists: Record<'men' | 'women' | 'dresses' | 'kids', Heading>;
};
