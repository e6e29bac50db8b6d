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
  const counters = new Map<string, { sent: number; answered: number }>();
  return (subject = ''): GuardedRequest => {
    const counter = counters.get(subject) ?? { sent: 0, answered: 0 };
    counters.set(subject, counter);
    counter.sent += 1;
    const requestNumber = counter.sent;
    return {
      acceptAnswer() {
        if (requestNumber < counter.answered) return false;
        counter.answered = requestNumber;
        return true;
      },
      isLatest: () => requestNumber === counter.sent,
    };
  };
}
