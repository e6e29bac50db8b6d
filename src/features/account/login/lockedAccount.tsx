import type { VellsException } from '@/core/errors';
import { isRecord } from '@/core/isRecord';
import { trKeys, useTr } from '@/i18n';
import { Text } from '@/platform/ui';

/** The back end says so, or has refused so often that it will. Without an answer from it nobody knows. */
export function isLocked({ responseBody: body }: Pick<VellsException, 'responseBody'>, attempts: number): boolean {
  if (!isRecord(body)) return false;
  return body.error_description === 'User is disabled' || (Number(body.Code) === 50029 && attempts > 2);
}

/** Where the letter with the new link has gone to. */
export function LetterSent({ email }: { email: string }) {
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
