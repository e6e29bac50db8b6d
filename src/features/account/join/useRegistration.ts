import { useRef } from 'react';
import type { VellsException } from '@/core/errors';
import { isTaken } from '@/data/auth';
import type { CancelToken } from '@/platform/http';

type Register<Account, Reply> = (account: Account, cancelToken: CancelToken, mayExist: boolean) => Promise<Reply>;

/**
 * A press that seems to fail may have opened the account, if only the answer or the sign-in after it got lost. Nobody is
 * then told that his new address is taken.
 */
export function useRegistration<Account extends { username: string }, Reply>(register: Register<Account, Reply>) {
  const tried = useRef<string>(undefined);
  return (account: Account, cancelToken: CancelToken) =>
    register(account, cancelToken, tried.current === account.username).catch((failure: VellsException) => {
      if (!isTaken(failure)) tried.current = account.username;
      throw failure;
    });
}
