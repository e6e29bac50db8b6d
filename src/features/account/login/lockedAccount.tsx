import type { VellsException } from '@/core/errors';
import { isRecord } from '@/core/isRecord';
import { trKeys, useTr } from '@/i18n';
import { Text } from '@/platform/ui';

/**
 * True if the back end reports a disabled account, or refuses the password for at least the third time. Without an
 * answer the state is unknown, so the result is false.
 */
export function isAccountLocked(
  { responseBody: body }: Pick<VellsException, 'responseBody'>,
  attempts: number,
): boolean {
  if (!isRecord(body)) return false;
  return body.error_description === 'User is disabled' || (Number(body.Code) === 50029 && attempts > 2);
}

/** Says to which address the reset e-mail was sent. */
export function ResetEmailSent({ email }: { email: string }) {
  const text = useTr().string(trKeys.ChangePassword.EMAIL_VERIFY, { email });
  const [before, ...after] = text.split(email);
  return (
    <>
      {before}
      <Text style={{ fontWeight: 'bold' }}>{email}</Text>
      {after.join(email)}
    </>
  );
}
