import { randomUUID } from 'node:crypto';
import type { MailingList, MailingToken } from '../../src/records/token.ts';
import { type Call, type Handler, Refusal } from '../http/call.ts';
import { requireFields } from '../http/fields.ts';
import { isAppClient, requireToken } from './session.ts';

const statusColumn = 'EMAIL_PERMISSION_STATUS_';

const createMailingToken: Handler = (call): MailingToken => {
  const { body, headers, shop } = call;
  if (!isAppClient(headers)) throw new Refusal(401, { error: 'invalid_client' });
  requireFields(body, ['user_name', 'password', 'auth_type']);
  const authToken = randomUUID();
  shop.mailing.tokens.add(authToken);
  return { authToken, issuedAt: shop.clock.now(), endPoint: `${shop.origin}/mailing` };
};

function requireMailingToken(call: Call) {
  requireToken(call);
  if (!call.shop.mailing.tokens.has(String(call.headers.responsys_auth))) {
    throw new Refusal(401, { errorCode: 'TOKEN_EXPIRED', status: 'Not authenticated' });
  }
}

/**
 * The first column is always empty. The real service can also send other columns before the status, so the app must
 * find the status by the name of its column.
 */
const mailingListRecord = (email: string, { shop }: Call): MailingList => ({
  recordData: {
    fieldNames: ['SUB_SOURCE', statusColumn],
    records: [[null, shop.mailing.subscribers.has(email.toLowerCase()) ? 'I' : 'O']],
  },
});

const readSubscription: Handler = (call) => {
  requireMailingToken(call);
  return mailingListRecord(call.query.get('id') ?? '', call);
};

const changeSubscription: Handler = (call) => {
  requireMailingToken(call);
  requireFields(call.body, ['emailId', 'optinvalue']);
  const email = String(call.body.emailId).toLowerCase();
  const { subscribers } = call.shop.mailing;
  if (call.body.optinvalue === 'I') subscribers.add(email);
  else subscribers.delete(email);
  return mailingListRecord(email, call);
};

export const mailingRoutes = {
  'POST /auth/token': createMailingToken,
  'GET /lists/CONTACTS-LIST/members': readSubscription,
  'POST /:site/optinemail': changeSubscription,
};
