import type { Handler } from '../http/call.ts';
import type { Routes } from '../http/router.ts';
import { escapeHtml, page } from '../page.ts';

const ask: Handler = () =>
  page(
    'Delete my account',
    '<form method="post"><p><label>Email <input name="email" type="email" required></label></p><button>Delete</button></form>',
  );

/** The real office takes its time, and makes sure who asks. */
const remove: Handler = ({ body, shop }) => {
  const member = shop.members.find(body.email);
  if (member) {
    shop.sessions.end(member);
    shop.members.remove(member);
  }
  return page('Done', `<p>There is no account of ${escapeHtml(String(body.email))} any more.</p>`);
};

/** Where people ask for the end of their account. */
export const privacyFormRoutes: Routes = { 'GET /:organisation/:form': ask, 'POST /:organisation/:form': remove };
