import type { Call, Handler } from '../http/call.ts';
import { requireRecord } from '../http/fields.ts';
import { requireMember } from './session.ts';

const saveSize: Handler = (call) => {
  const { sizes } = requireMember(call);
  const { waist, length, size } = call.body;
  const code = String(requireRecord(call.body, 'productType', ['code']).code);
  const text = (value: unknown) => (typeof value === 'string' && value ? value : undefined);
  const saved = {
    productType: { code, productSizeType: text(waist) ? 'TWO_DIMENTIONAL' : 'ONE_DIMENTIONAL' },
    waist: text(waist),
    length: text(length),
    size: text(size),
  };
  const index = sizes.findIndex((candidate) => candidate.productType.code === code);
  if (index < 0) sizes.push(saved);
  else sizes[index] = saved;
  return saved;
};

const removeSize: Handler = (call) => {
  const member = requireMember(call);
  member.sizes = member.sizes.filter(({ productType }) => productType.code !== call.params.type);
  return {};
};

const readMarketingProfile = (call: Call) => ({ brazeId: requireMember(call).id });

export const consumerRoutes = {
  'POST /users/:user/savedsize': saveSize,
  'DELETE /users/:user/savedsize/:type': removeSize,
  'GET /users/:user/profile': readMarketingProfile,
  // The app reports products, searches, bags and checkouts that a member has left without buying, so that the shop can
  // send a reminder. This back end sends no reminders.
  'POST /users/:user/notification': (call: Call) => {
    requireMember(call);
    return {};
  },
};
