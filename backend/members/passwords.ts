import { randomUUID } from 'node:crypto';
import { type Call, type Handler, refusal } from '../http/call.ts';
import { requireFields } from '../http/fields.ts';
import { isThisMachine } from '../http/origin.ts';
import type { Member } from './members.ts';
import { requireMember, requireToken } from './session.ts';

/** Permission to set a new password without the old one. */
export type PasswordReset = { member: Member; expires: number };

const oneHour = 3_600_000;

function setPassword(member: Member, newPassword: unknown, repeated: unknown) {
  const password = String(newPassword ?? '');
  if (password !== repeated) throw refusal('PasswordMismatchError', 'The two passwords differ');
  if (password.length < 8) throw refusal('PasswordPolicyViolationError', 'The password is too short');
  if ([member.password, ...member.formerPasswords].includes(password)) {
    throw refusal('ExistingPasswordError', 'register.existingPassword.invalid');
  }
  member.formerPasswords = [member.password, ...member.formerPasswords].slice(0, 3);
  member.password = password;
}

const changePassword: Handler = (call) => {
  const member = requireMember(call);
  const { query } = call;
  if (query.get('oldPassword') !== member.password) {
    throw refusal('PasswordMismatchError', 'The old password is wrong');
  }
  setPassword(member, query.get('newPassword'), query.get('confirmedNewPassword'));
  return {};
};

/**
 * Returns the link with which a member chooses a new password. Except in India, the app sends the address of the page
 * that the link opens. This page must be on this machine, because another site could use the token in the link to
 * change the password.
 */
function createResetLink({ body, shop }: Call, token: string): string {
  const { passwordResetUrl } = body;
  if (passwordResetUrl === undefined)
    return `${shop.origin.replace('://', '://links.')}/?$deeplink_path=vell://app/pwreset&token=${token}`;
  const url = URL.parse(String(passwordResetUrl));
  if (!url || !isThisMachine(url.host)) throw refusal('ValidationError', 'The address of the reset page is foreign');
  return `${passwordResetUrl}&token=${token}`;
}

/** The reply is the same for unknown e-mail addresses, so that it does not reveal who has an account. */
const requestReset: Handler = (call) => {
  requireToken(call);
  const { body, shop } = call;
  requireFields(body, ['email']);
  const token = randomUUID();
  const link = createResetLink(call, token);
  const member = shop.members.find(body.email);
  if (member) {
    shop.passwordResets.set(token, { member, expires: shop.clock.now() + oneHour });
    shop.emails.push({
      to: member.profile.uid,
      subject: 'Reset your password',
      text: 'Follow the link to choose a new password. It works once, for one hour.',
      link,
    });
  }
  return {};
};

export const resetPassword: Handler = (call) => {
  requireToken(call);
  const { body, shop } = call;
  const reset = shop.passwordResets.get(String(body.token));
  const isOthers = body.login && reset && shop.members.find(body.login) !== reset.member;
  if (!reset || isOthers || reset.expires <= shop.clock.now()) {
    throw refusal('TokenInvalidatedError', 'The link has been used or is too old');
  }
  setPassword(reset.member, body.pwd, body.checkPwd);
  // Unlocks the account, because the app tells members with a locked account to reset their password.
  reset.member.locked = false;
  shop.passwordResets.delete(String(body.token));
  // Signs the member out everywhere, because somebody else may have used the old password.
  shop.sessions.signOutEverywhere(reset.member);
  return {};
};

export const passwordRoutes = {
  'PUT /users/:user/password': changePassword,
  'POST /login/pw/request': requestReset,
  'POST /login/pw/change': resetPassword,
};
