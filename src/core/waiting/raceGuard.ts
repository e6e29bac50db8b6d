export type GuardedRequest = {
  /** Call this when the answer arrives. Returns false if a later request was already answered. */
  acceptAnswer: () => boolean;
  /** True if there is no later request. */
  isLatest: () => boolean;
};

/**
 * If the same data is requested several times, only the newest answer counts, in whatever order the answers arrive.
 * Call the returned function before each request, and `acceptAnswer` when its answer arrives. Requests with different
 * subjects do not affect each other.
 */
export function createRaceGuard() {
  const lines = new Map<string, { asked: number; answered: number }>();
  return (subject = ''): GuardedRequest => {
    const line = lines.get(subject) ?? { asked: 0, answered: 0 };
    lines.set(subject, line);
    line.asked += 1;
    const turn = line.asked;
    return {
      acceptAnswer() {
        if (turn < line.answered) return false;
        line.answered = turn;
        return true;
      },
      isLatest: () => turn === line.asked,
    };
  };
}
