import { useState } from 'react';
import type { VellsException } from '@/core/errors';
import { createRaceGuard } from '@/core/waiting';

type RequestState<Answer> = { answer?: Answer; error?: VellsException; isPending: boolean };

/** Holds the result of the latest request that was passed to `ask`. A late result of an earlier request is ignored. */
export function useLatestAnswer<Answer>(initialAnswer?: Answer) {
  const [state, setState] = useState<RequestState<Answer>>({ answer: initialAnswer, isPending: false });
  const [registerRequest] = useState(createRaceGuard);

  async function ask(request: Promise<Answer>) {
    const { isLatest } = registerRequest();
    setState(({ answer }) => ({ answer, isPending: true }));
    const next = await request.then(
      (answer) => ({ answer }),
      (error: VellsException) => ({ error }),
    );
    if (isLatest()) setState({ ...next, isPending: false });
  }
  return { ...state, ask };
}
