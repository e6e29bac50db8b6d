import { useRef, useState } from 'react';
import type { VellsException } from '@/core/errors';

type State<Answer> = { answer?: Answer; error?: VellsException; isPending: boolean };

/** Holds the answer to the newest question; what was asked before may answer late, and is not heard any more. */
export function useNewest<Answer>(given?: Answer) {
  const [state, setState] = useState<State<Answer>>({ answer: given, isPending: false });
  const round = useRef(0);

  async function ask(question: Promise<Answer>) {
    round.current += 1;
    const own = round.current;
    setState(({ answer }) => ({ answer, isPending: true }));
    const next = await question.then(
      (answer) => ({ answer }),
      (error: VellsException) => ({ error }),
    );
    if (own === round.current) setState({ ...next, isPending: false });
  }
  return { ...state, ask };
}
