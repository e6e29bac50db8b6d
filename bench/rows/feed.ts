import type { Browser } from '@playwright/test';
import type { ContentList, DiscoveryFeed } from '../../src/records/content.ts';
import { measureInTurns, type Row } from '../row.ts';
import { scrollDown } from '../scrolling.ts';
import { openApp } from '../shopper.ts';

/** Scrolls down the feed, whose cards are repeated until there are `count` of them. */
async function measureScrolling(browser: Browser, origin: string, count: number) {
  const page = await openApp(browser, 'about:blank');
  await page.route(/content_type=vma_discovery_feed_v1/, async (route) => {
    const response = await route.fetch();
    const list = (await response.json()) as ContentList<DiscoveryFeed>;
    const layout = list.entries[0]?.discovery_feed_layout[0];
    if (layout) {
      const cards = layout.discovery_cards;
      const repeated = Array.from({ length: count }, (_, at) => cards[at % cards.length]).filter((card) => !!card);
      layout.discovery_cards = repeated.map((card, at) => ({ ...card, uid: `${card.uid}-${at}` }));
    }
    await route.fulfill({ response, json: list });
  });
  await page.goto(`${origin}/?env=vka_local&link=${encodeURIComponent('vell://app/discover')}`);
  await page
    .getByRole('button', { name: /^shop new/i })
    .first()
    .waitFor();
  return scrollDown(page);
}

export default {
  title: 'Work for scrolling down ten screens of a feed of 300 modules / of 30',
  unit: 'ms',
  async measure({ browser, origin }) {
    const memories: number[] = [];
    const ours = async () => {
      const { work, memory } = await measureScrolling(browser, origin, 300);
      memories.push(memory);
      return work;
    };
    const times = await measureInTurns(3, ours, async () => (await measureScrolling(browser, origin, 30)).work);
    return { ...times, memory: memories.sort((a, b) => a - b)[1] };
  },
} satisfies Row;
