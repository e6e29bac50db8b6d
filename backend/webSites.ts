import { createHmac, timingSafeEqual } from 'node:crypto';
import { type Call, Refusal, refusal } from './http/call.ts';
import type { Mount } from './http/router.ts';
import { privacyFormRoutes } from './members/privacyForm.ts';
import { escapeHtml, page } from './page.ts';

/** Pages that the app opens, and that belong to somebody else: each site has a name and nothing more. */
const titles: Record<string, string> = {
  apps: 'App store',
  chat: 'Chat with us',
  country: 'Vell’s',
  'drop-off': 'Drop off a return',
  forms: 'Your opinion',
  help: 'Help centre',
  'help-in': 'Help centre',
  india: 'Vell’s India',
  links: 'Vell’s',
  orders: 'Where is my order?',
  returns: 'Returns',
  shop: 'Vell’s',
};

/** What a page is about, by its address: "/US/en_US/legal/opt-out" says "Opt out". */
function subjectOf(path: string) {
  const words = (path.split('/').findLast(Boolean) ?? '').replace(/\.html$/, '').replaceAll(/[-_]/g, ' ');
  return words.charAt(0).toUpperCase() + words.slice(1);
}

const musicKey = 'local-music-key';

/** Gives a free subscription to who proves with a signed token that the offer is theirs. */
function redeem({ headers, shop }: Call) {
  const [head = '', claims = '', signature = ''] = (headers.authorization ?? '').replace(/^Bearer /, '').split('.');
  const expected = createHmac('sha256', musicKey).update(`${head}.${claims}`).digest();
  const given = Buffer.from(signature, 'base64url');
  if (given.length !== expected.length || !timingSafeEqual(given, expected)) throw new Refusal(401, {});
  const { exp, sub } = JSON.parse(Buffer.from(claims, 'base64url').toString()) as { exp: number; sub: string };
  if (exp * 1000 < shop.clock.now() || sub !== 'local-campaign') throw new Refusal(401, {});
  return { redemption_url: `${shop.origin.replace('//', '//music.')}/subscribe` };
}

/** The makers of the ready-made components want to know what was wrong, and don't answer. */
function takeFeedback({ body }: Call) {
  if (!body['Feedback[feedback]']) throw refusal('ValidationError', 'There is no feedback', 422);
  return {};
}

export const webSiteMounts: Mount[] = [
  ...Object.entries(titles).map(([site, title]) => ({
    site,
    routes: { 'GET /*': ({ path }: Call) => page(title, `<p>${escapeHtml(subjectOf(path))}</p>`) },
  })),
  { site: 'forms', at: '/webform', routes: privacyFormRoutes },
  { site: 'keel', routes: { 'POST /site_feedback/feedbacks/add': takeFeedback } },
  { site: 'music', routes: { 'GET /redeem': redeem, 'GET /subscribe': () => page('Three months of music', '') } },
];
