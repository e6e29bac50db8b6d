export type Question = {
  /** The answer is there: false if a later question has been answered by then. */
  counts: () => boolean;
  /** Nobody has asked again. */
  isLast: () => boolean;
};

/**
 * Of several answers to the same question the newest counts, in whatever order they come. Whoever asks calls what this
 * gives first, and asks the result when he has his answer. Questions about different things don't compete.
 */
export function createRaceGuard() {
  const lines = new Map<string, { asked: number; answered: number }>();
  return (subject = ''): Question => {
    const line = lines.get(subject) ?? { asked: 0, answered: 0 };
    lines.set(subject, line);
    line.asked += 1;
    const turn = line.asked;
    return {
      counts() {
        if (turn < line.answered) return false;
        line.answered = turn;
        return true;
      },
      isLast: () => turn === line.asked,
    };
  };
}
