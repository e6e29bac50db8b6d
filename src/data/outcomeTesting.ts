/** What the connection does to a request. */
const fates = {
  'the answer is lost': { loseAnswer: true },
  'it is sent twice': { repeat: true },
  'it is sent twice, and refused then': { repeat: true, status: 400, body: {} },
};

type Change<Prepared> = {
  route: string;
  prepare?: () => Promise<Prepared>;
  run: (prepared: Prepared) => Promise<unknown>;
  /** What the shop has. */
  read: (prepared: Prepared) => Promise<unknown>;
  except?: keyof typeof fates;
};
/** For what a sign-in tells. Failed ones lock an account: only the words that mean "done already" lead to one. */
export const guarded = 'it is sent twice, and refused then';
export const row = <Prepared = undefined>(name: string, change: Change<Prepared>) =>
  [name, change as unknown as Change<unknown>] as const;

/** Each is done once, and told as done, whatever the connection does to it. For the tests of a file that runs the back end. */
export function testOutcomes(next: (script: object) => Promise<unknown>, changes: ReturnType<typeof row>[]) {
  describe.each(Object.entries(fates))('%s:', (name, fate) => {
    const met = changes.filter(([, { except }]) => except !== name);
    test.each(met)('%s', async (_name, { route, prepare, run, read }) => {
      const prepared = await prepare?.();
      const before = await read(prepared);
      await next({ route, drop: true });
      await expect(run(prepared)).rejects.toMatchObject({ errorType: 'NetworkError' });
      expect(await read(prepared)).toEqual(before);

      await next({ route, ...fate });
      await run(prepared);
      expect(await read(prepared)).not.toEqual(before);
    });
  });
}
