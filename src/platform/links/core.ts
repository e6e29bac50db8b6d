import type { Subscription } from '@/platform/events';
import { stage } from '@/platform/stage';
import app from '../../../app.json';

export type UrlEvent = { url: string };
/** Data from the deep-link service about a link. The service's own parameters begin with "$" or "+". */
export type DeepLink = { error?: string; params?: Record<string, unknown> };
export type Shortcut = { type: string };

export type Links = {
  /** Resolves to the link that opened the app, or to null. */
  initial(): Promise<string | null>;
  /** Calls the handler with each link that is opened while the app runs. */
  onUrl(handler: (event: UrlEvent) => void): Subscription;
  canOpen(url: string): Promise<boolean>;
  /** Opens the address in another app. Rejects if no app can open it. */
  open(url: string): Promise<void>;
  openAppSettings(): Promise<void>;
};

export type Shortcuts = {
  /** Resolves to the home-screen shortcut that started the app. Later calls resolve to null. */
  initial(): Promise<Shortcut | null>;
  on(handler: (shortcut: Shortcut) => void): Subscription;
};

export const isOwnLink = (url: string): boolean => url.toLowerCase().startsWith(`${app.expo.scheme}:`);

/** Simulates the service that opens the app when a shopper follows a link on a web page or in an e-mail. */
export const deepLinks = {
  subscribe(handler: (link: DeepLink) => void): () => void {
    const sub = stage.listen('deepLinks', 'link', handler);
    return () => sub.remove();
  },
};

const sampleLinks: [label: string, link: DeepLink][] = [
  ['A link to the bag', { params: { '+clicked_branch_link': true, $deeplink_path: '/cart' } }],
  [
    'A link to reset the password',
    { params: { '+clicked_branch_link': true, $deeplink_path: '/pwreset', token: 'staged-token' } },
  ],
  ['A link of the app itself', { params: { '+non_branch_link': `${app.expo.scheme}://app/favorites` } }],
  [
    'A link from a mail that belongs in the browser',
    { params: { $3p: 'e_rs', $web_only: true, $original_url: 'http://shop.localhost/' } },
  ],
  ['A start without a link', { params: { '+clicked_branch_link': false } }],
  ['A failure', { error: 'The service cannot be reached.' }],
];
for (const [label, link] of sampleLinks)
  stage.addButton('deepLinks', label, () => stage.emit('deepLinks', 'link', link));
