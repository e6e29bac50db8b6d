import { createHmac, timingSafeEqual } from 'node:crypto';
import { type Call, Refusal, refusal } from './http/call.ts';
import type { Mount } from './http/router.ts';
import { translate } from './languages/languages.ts';
import { privacyFormRoutes } from './members/privacyForm.ts';
import { createPage, escapeHtml } from './page.ts';

type Site = {
  title: string;
  /** The paragraphs of the page, with their headings as keys. */
  texts?: Record<string, string>;
  links?: Record<string, string>;
};

const helpSite: Site = {
  title: 'Help',
  texts: {
    'Where is my order?': 'A parcel takes three to five business days. Its own page says where it is.',
    'Can I send something back?': 'For 60 days, unworn and with its labels.',
    'Which size is mine?': 'Every product has a size guide. Between two sizes, take the larger one.',
    'How do I pay?': 'With a card, and with what the checkout offers in your country. We charge when you order.',
  },
  links: { 'Follow an order': 'shop/US/en_US/track-order', 'Chat with us': 'chat/' },
};

const homePage: Site = {
  title: 'Vell’s',
  texts: {
    'Made to be worn': 'Denim, shirts and jackets that get better with the years.',
    'Not yours after all?': 'Send it back within 60 days, unworn and with its labels.',
  },
  links: { 'Follow an order': 'shop/US/en_US/track-order', Help: 'help/' },
};

const termsOfUse = {
  'Your order': 'We accept it with the e-mail that confirms it.',
  'Your account': 'Keep your password secret, and tell us if another person has used your account.',
};

/** The texts of legal pages, by subject. All other pages of a site show the site's own texts. */
const legalTexts: Record<string, Record<string, string>> = {
  'Privacy policy': {
    'What we store':
      'Your name, your addresses and your orders, so that we can deliver them and answer your questions.',
    'Who gets your data': 'Only the companies that deliver your parcels and handle your payments.',
    'Your rights': 'You can ask us at any time what we store about you, and to correct or delete it.',
  },
  'Terms of use': termsOfUse,
  'Terms and conditions': termsOfUse,
};

/** Web pages that the app opens. They belong to other systems, so here they only have a few texts and links. */
const sitesByName: Record<string, Site> = {
  apps: { title: 'App store', texts: { 'Vell’s': 'You have the newest version.' } },
  chat: {
    title: 'Chat with us',
    texts: { 'We are here': 'Every day from 8 to 20 o’clock. Our help pages answer most questions at once.' },
    links: { Help: 'help/' },
  },
  country: homePage,
  'drop-off': {
    title: 'Drop off a return',
    texts: { 'No box, no label': 'Show the code from our e-mail at any parcel shop and hand over your return.' },
    links: { Help: 'help/' },
  },
  forms: { title: 'Your opinion', texts: { 'Thank you': 'What you tell us is read by the people who make the app.' } },
  help: helpSite,
  'help-in': { ...helpSite, links: { 'Follow an order': 'orders/s/VellIN/trackorderemail', 'Chat with us': 'chat/' } },
  india: {
    title: 'Vell’s India',
    texts: {
      'New this week': 'Lightweight denim for warm days, and linen shirts in six colours.',
      'Delivered across India': 'In three to five days, free from ₹3,750. Cash on delivery is fine.',
    },
    links: { 'Follow an order': 'orders/s/VellIN/trackorderemail', Help: 'help-in/' },
  },
  links: { title: 'Vell’s', links: { Help: 'help/' } },
  orders: { title: 'Where is my order?', links: { 'Find my order': 'orders/s/VellIN/trackorderemail' } },
  returns: {
    title: 'Returns',
    texts: { 'You have 60 days': 'Print the label, stick it on the box and hand it in at any parcel shop.' },
    links: { 'Choose what goes back': 'shop/US/en_US/track-order' },
  },
  shop: homePage,
};

/** The subject of a page, taken from its address: "Opt out" for "/US/en_US/legal/opt-out". */
function subjectOf(path: string) {
  // The language and "index.html" are no subject, so they are left out.
  const pathParts = path.split('/').filter((part) => part && !/^(\w\w([-_]\w\w)?|index\.html)$/.test(part));
  const name = (pathParts.at(-1) ?? '').replace(/\.html$/, '').replace(/^\w*termsofuse$/, 'terms-of-use');
  const words = name.replaceAll(/[-_]/g, ' ');
  // Some pages of the help centre have a number instead of a name, and the chat has a technical name, so they have no
  // subject.
  return /^(\d+|webview .*)$/.test(words) ? '' : words.charAt(0).toUpperCase() + words.slice(1);
}

/** Returns "de" for addresses below "/hc/de-de" and "/DE/de_DE". */
const languageOf = (path: string) =>
  [...path.matchAll(/\/(?!hc\/)(\w\w)(?:[-_]\w\w)?(?=\/|$)/g)].at(-1)?.[1]?.toLowerCase();

const musicKey = 'local-music-key';

/** Gives a free subscription to members whose token has a valid signature. */
function redeemSubscription({ headers, shop }: Call) {
  const [head = '', claims = '', signature = ''] = (headers.authorization ?? '').replace(/^Bearer /, '').split('.');
  const expected = createHmac('sha256', musicKey).update(`${head}.${claims}`).digest();
  const received = Buffer.from(signature, 'base64url');
  if (received.length !== expected.length || !timingSafeEqual(received, expected)) throw new Refusal(401, {});
  const { exp, sub } = JSON.parse(Buffer.from(claims, 'base64url').toString()) as { exp: number; sub: string };
  if (exp * 1000 < shop.clock.now() || sub !== 'local-campaign') throw new Refusal(401, {});
  return { redemption_url: `${shop.origin.replace('//', '//music.')}/subscribe` };
}

/** Accepts feedback for the makers of the components in `src/framework`, but does not send it to them. */
function acceptFeedback({ body }: Call) {
  if (!body['Feedback[feedback]']) throw refusal('ValidationError', 'There is no feedback', 422);
  return {};
}

/** The first part of the path of the shop's pages, by language. */
const homePaths: Record<string, string> = { de: 'DE/de_DE', fr: 'FR/fr_FR' };

const createSiteHandler =
  ({ title, texts = {}, links = {} }: Site) =>
  ({ path, shop: { origin } }: Call) => {
    const subject = subjectOf(path);
    const language = languageOf(path);
    const paragraphs = Object.entries(legalTexts[subject] ?? texts).map(
      ([heading, text]) => `<h2>${translate(heading, language)}</h2><p>${translate(text, language)}</p>`,
    );
    const anchors = Object.entries(links).map(([text, link]) => {
      const [site, ...rest] = link.replace('US/en_US', (home) => homePaths[language ?? ''] ?? home).split('/');
      return `<a href="${origin.replace('//', `//${site}.`)}/${rest.join('/')}">${translate(text, language)}</a>`;
    });
    const about = subject && `<p>${escapeHtml(translate(subject, language))}</p>`;
    return createPage(translate(title, language), [about, ...paragraphs, ...anchors].join('\n'), language);
  };

export const webSiteMounts: Mount[] = [
  ...Object.entries(sitesByName).map(([site, content]) => ({ site, routes: { 'GET /*': createSiteHandler(content) } })),
  { site: 'forms', basePath: '/webform', routes: privacyFormRoutes },
  { site: 'keel', routes: { 'POST /site_feedback/feedbacks/add': acceptFeedback } },
  {
    site: 'music',
    routes: { 'GET /redeem': redeemSubscription, 'GET /subscribe': () => createPage('Three months of music', '') },
  },
];
