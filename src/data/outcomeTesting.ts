type Change<Prepared> = {
  route: string;
  prepare?: () => Promise<Prepared>;
  run: (prepared: Prepared) => Promise<unknown>;
  /** Fetches the data that the change affects. */
  read: (prepared: Prepared) => Promise<unknown>;
};
export const createLostAnswerCase = <Prepared = undefined>(name: string, change: Change<Prepared>) =>
  [name, change as unknown as Change<unknown>] as const;

/**
 * Checks that each change is made once and reported as done even if its answer is lost. For test files that run the
 * back end.
 */
export const testLostAnswers = (
  next: (script: object) => Promise<unknown>,
  changes: ReturnType<typeof createLostAnswerCase>[],
) =>
  test.each(changes)('even if the answer is lost, %s', async (_name, { route, prepare, run, read }) => {
    const prepared = await prepare?.();
    const before = await read(prepared);
    await next({ route, drop: true });
    await expect(run(prepared)).rejects.toMatchObject({ errorType: 'NetworkError' });
    expect(await read(prepared)).toEqual(before);

    await next({ route, loseAnswer: true });
    await run(prepared);
    expect(await read(prepared)).not.toEqual(before);
  });
