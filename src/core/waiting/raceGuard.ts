export type GuardedRequest = {
  /**
   * Call this when the reply arrives. Returns false if the caller must ignore the reply, because a later request was
   * already answered.
   */
  acceptAnswer: () => boolean;
  /** True if there is no later request for the same subject. */
  isLatest: () => boolean;
};

/**
 * Prevents a late reply from replacing newer data. Call the returned function before each request, and `acceptAnswer`
 * when the reply arrives. Requests for different subjects do not affect each other.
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
