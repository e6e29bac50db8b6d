import type { Handler } from '../http/call.ts';
import type { Routes } from '../http/router.ts';
import { createPage, escapeHtml } from '../page.ts';

const showForm: Handler = () =>
  createPage(
    'Delete my account',
    '<form method="post"><p><label>Email <input name="email" type="email" required></label></p><button>Delete</button></form>',
  );

/** Deletes the account at once. The real form first checks who is asking. */
const deleteAccount: Handler = ({ body, shop }) => {
  const member = shop.members.find(body.email);
  if (member) {
    shop.sessions.signOutEverywhere(member);
    shop.members.remove(member);
  }
  return createPage('Done', `<p>There is no account of ${escapeHtml(String(body.email))} any more.</p>`);
};

/** The form with which members delete their account. */
export const privacyFormRoutes: Routes = {
  'GET /:organisation/:form': showForm,
  'POST /:organisation/:form': deleteAccount,
};
