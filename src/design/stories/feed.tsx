/*
 * Shows two sample feeds, one of full cards and one of a story made of small blocks. Shared links
 * name an event of the catalogue. `FeedPage` listens for that event while it's on the screen and
 * writes the target of the link below the feed.
 */
import { type ComponentProps, useEffect, useState } from 'react';
import { events } from '@/platform/events';
import { StyleSheet, useWindowDimensions, View } from '@/platform/ui';
import { type DeepLink, Feed, type FeedItemRecord, FeedItemType, Label } from '../lapis';
import { imgRes } from '../resources';

const { BLOCK, CARD, PAGE } = FeedItemType;
/** The catalogue uses its own event. The real one would open the link in the app, and close the catalogue. */
const eventName = 'catalogue:link';
/**
 * Used by the page in the card feed, by a block of the story and by the carousel. Its event name
 * must be the one that `FeedPage` listens for, or the line below the feed would not change.
 */
const link = { text: 'Shop now', deepLink: 'vell://app/shop', onPressEventName: eventName };
const products = [
  {
    key: '1',
    bgImg: imgRes.navFallback1,
    description: '501 Original Jeans in a dark wash with a straight leg',
    details: '$89.50',
  },
  { key: '2', bgImg: imgRes.navFallback2, description: 'Trucker Jacket', details: '$108.00' },
  { key: '3', bgImg: imgRes.navFallback4, description: 'Canvas Bag', details: '$29.50' },
];
const itemMapper = ({ key }: { key: string }): DeepLink => ({ deepLink: `vell://app/product/${key}` });
const carousel = { eyebrowText: 'Chosen for you', headlineText: 'New arrivals', items: products, itemMapper, link };

/**
 * The three records vary on purpose: a card with a headline and a smaller text, a page with a
 * link, and a card whose `copy` contains markup.
 */
const cards: FeedItemRecord[] = [
  {
    feedItemType: CARD,
    headlineText: 'Denim for all days',
    eyebrowText: 'Tap for more',
    media: { bgImg: imgRes.intro_2 },
  },
  { feedItemType: PAGE, headlineText: 'A page of its own', media: { bgImg: imgRes.intro_3 }, link },
  {
    feedItemType: CARD,
    copy: 'The last card has <b>copy</b> instead of a headline.',
    media: { bgImg: imgRes.intro_4 },
  },
];

/**
 * Covers a heading, bold text, a link, a list, a raised character and a sign outside ASCII. The
 * line breaks and the indentation are part of the string.
 */
const markup = `
  <h3>How to wash them</h3>
  <p>Rarely, cold and <b>inside out</b>. See our <a href="https://example.com/care">guide</a>.</p>
  <ul>
    <li>No bleach</li>
    <li>Up to 30 °C with 5 g of salt per m<sup>2</sup></li>
  </ul>`;

/**
 * Each record carries one kind of content, so a block that renders wrongly points straight to its
 * kind.
 */
const story: FeedItemRecord[] = [
  { feedItemType: BLOCK, eyebrowText: 'Our craft' },
  { feedItemType: BLOCK, headlineText: 'Made to be worn for years' },
  { feedItemType: BLOCK, media: { bgImg: imgRes.navFallback2, w: 1200, aspectRatio: '16:9' } },
  { feedItemType: BLOCK, html: markup },
  { feedItemType: BLOCK, link },
  { feedItemType: BLOCK, spacer: 'md' },
  { feedItemType: BLOCK, carousel },
];

/** Shows a feed on the whole page, and below it the target of the last pressed link. */
function FeedPage(props: Pick<ComponentProps<typeof Feed>, 'data' | 'itemHeight' | 'pagingEnabled' | 'tapToNext'>) {
  // The hook renders the page again when the window changes its size. The feed gets an exact
  // height: in a window 800 high, 800 - 44 - 40 leaves 716.
  const { width, height } = useWindowDimensions();
  const [pressed, setPressed] = useState<DeepLink>();
  // The empty list of dependencies means one subscription for as long as the page is shown. The
  // payload of the event goes straight into the state.
  useEffect(() => {
    const sub = events.on<DeepLink>(eventName, setPressed);
    // Without this, every visit to the story would leave one more listener behind, which would go
    // on setting the state of a closed page.
    return () => sub.remove();
  }, []);
  return (
    <View style={styles.screen}>
      <Feed testID="catalogue-feed" w={width} h={height - barHeight - lineHeight} {...props} />
      <View role="status" style={styles.line}>
        <Label fontSize="sm">{pressed ? `Leads to ${pressed.deepLink}` : 'No link pressed yet'}</Label>
      </View>
    </View>
  );
}

export const feedStories = {
  'Feed of cards': () => <FeedPage data={cards} tapToNext />,
  'Feed of a story': () => <FeedPage data={story} pagingEnabled={false} />,
};

const barHeight = 44;
/**
 * Used for both the height of the feed and the line itself, so the two stay in step. It must stand
 * above `styles`, which reads it as soon as the module loads, while `FeedPage` reads it only when
 * it renders.
 */
const lineHeight = 40;
const styles = StyleSheet.create({
  screen: { flex: 1 },
  line: { height: lineHeight, justifyContent: 'center', paddingHorizontal: 16 },
});
