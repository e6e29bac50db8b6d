import type { Handler } from '../http/call.ts';
import type { Routes } from '../http/router.ts';
import { escapeHtml, page } from '../page.ts';

const ask: Handler = () =>
  page(
    'Delete my account',
    '<form method="post"><p><label>Email <input name="email" type="email" required></label></p><button>Delete</button></form>',
  );

/** Deletes the account at once. The real form first checks who is asking. */
const remove: Handler = ({ body, shop }) => {
  const member = shop.members.find(body.email);
  if (member) {
    shop.sessions.signOutEverywhere(member);
    shop.members.remove(member);
  }
  return page('Done', `<p>There is no account of ${escapeHtml(String(body.email))} any more.</p>`);
};

/** The form with which members delete their account. */
export const privacyFormRoutes: Routes = { 'GET /:organisation/:form': ask, 'POST /:organisation/:form': remove };
