import type { UnknownAction } from 'redux';
import { setCurrentMember } from '@/core/person';
import { flow, keyedFlow } from './flow';
import { apiHashRequestActionCreators } from './scheme/keyed';
import { apiRequestActionCreators } from './scheme/requests';

type Data = { name?: string };
const requestNames = { fetchBag: 'FETCH_BAG' } as const;
const { fetchBag: request, init } = apiRequestActionCreators<Data, typeof requestNames>('BAG', requestNames);

let sentActions: UnknownAction[];
const dispatch = (action: UnknownAction) => sentActions.push(action);
const getSentTypes = () => sentActions.map(({ type }) => type.replace('BAG__', '').replace('__FETCH_BAG', ''));
const call = async (name: string) => name;
const rejectCall = async () => {
  throw 'refused';
};

beforeEach(() => {
  sentActions = [];
});

test('a flow stores its data once `result` has finished, and resolves to the result', async () => {
  const run = flow({
    request,
    call,
    result: async (reply) => {
      expect(getSentTypes()).toEqual(['REQUEST_START']);
      return reply.length;
    },
    data: (length, name) => ({ name: name + length }),
    options: () => ({ fullUpdate: true }),
    after: (_length, send, [name]) => send({ type: `after ${name}` }),
  });
  const running = run(dispatch, 'abc');
  expect(getSentTypes()).toEqual(['REQUEST_START']);
  await expect(running).resolves.toBe(3);
  expect(getSentTypes()).toEqual(['REQUEST_START', 'REQUEST_DONE', 'after abc']);
  expect(sentActions[1]).toMatchObject({ data: { name: 'abc3' }, options: { fullUpdate: true } });
});

test.each([
  ['the call', flow({ request, call: rejectCall }), ['REQUEST_START', 'REQUEST_FAIL']],
  [
    'the call synchronously',
    flow({
      request,
      call: () => {
        throw 'refused';
      },
    }),
    ['REQUEST_START', 'REQUEST_FAIL'],
  ],
  ['`result`', flow({ request, call: () => '', result: rejectCall }), ['REQUEST_START', 'REQUEST_FAIL']],
  [
    '`result` after "done"',
    flow({ request, call: () => '', isDoneBeforeResult: true, result: rejectCall }),
    ['REQUEST_START', 'REQUEST_DONE', 'REQUEST_FAIL'],
  ],
])('if %s fails, the request is marked as failed and the flow rejects', async (_what, run, expected) => {
  await expect(run(dispatch)).rejects.toBe('refused');
  expect(getSentTypes()).toEqual(expected);
  expect(sentActions.at(-1)).toMatchObject({ error: 'refused' });
});

test('`recover` keeps a flow from rejecting, and `done` replaces the action that marks the request as done', async () => {
  await expect(flow({ request, call: rejectCall, recover: () => 'nothing' })(dispatch)).resolves.toBe('nothing');
  expect(getSentTypes()).toEqual(['REQUEST_START', 'REQUEST_FAIL']);
  sentActions = [];
  await expect(flow({ request, call, done: init })(dispatch, 'order')).resolves.toBe('order');
  expect(getSentTypes()).toEqual(['REQUEST_START', 'INIT']);
});

test('a keyed flow updates only its own entry', async () => {
  const { fetchBag } = apiHashRequestActionCreators<Data, typeof requestNames>('BAG', requestNames);
  await keyedFlow({ request: fetchBag, call, data: (name) => ({ name }) })(dispatch, 'screen', 'abc');
  expect(sentActions).toMatchObject([{ hashId: 'screen' }, { hashId: 'screen', data: { name: 'abc' } }]);
});

/** Creates calls that the test can resolve or reject in any sequence. */
function createOpenCalls() {
  const calls: { resolve: (name: string) => void; reject: (reason: unknown) => void }[] = [];
  const call = (_language: string) => new Promise<string>((resolve, reject) => calls.push({ resolve, reject }));
  return { calls, call };
}

test('the slice keeps the newest answer, and ignores a late failure of an older call', async () => {
  const { calls, call } = createOpenCalls();
  const after = jest.fn();
  const fetchName = flow({ request, call, data: (name) => ({ name }), after });
  const older = [fetchName(dispatch, 'de'), fetchName(dispatch, 'fr')];
  const newer = fetchName(dispatch, 'en');
  calls[2]?.resolve('shirts');
  await newer;
  calls[0]?.resolve('Hemden');
  calls[1]?.reject('lost');
  await expect(Promise.allSettled(older)).resolves.toMatchObject([{ value: 'Hemden' }, { reason: 'lost' }]);
  expect(getSentTypes()).toEqual(['REQUEST_START', 'REQUEST_START', 'REQUEST_START', 'REQUEST_DONE']);
  expect(sentActions.at(-1)).toMatchObject({ data: { name: 'shirts' } });
  expect(after).toHaveBeenCalledTimes(1);
});

test.each(['resolve', 'reject'] as const)('a flow stops if another member has signed in (%s)', async (end) => {
  setCurrentMember('sam@example.com');
  const { calls, call } = createOpenCalls();
  const result = jest.fn();
  const running = flow({ request, call, result, recover: () => 'nothing' })(dispatch, 'en');
  setCurrentMember('nina@example.com');
  calls[0]?.[end]('late');
  await expect(running).rejects.toMatchObject({ errorType: 'UserCancelledLogin' });
  expect(result).not.toHaveBeenCalled();
  expect(getSentTypes()).toEqual(['REQUEST_START', 'REQUEST_INIT']);
});

test('with `signsOut`, a flow continues after it has logged the member out', async () => {
  setCurrentMember('sam@example.com');
  const logOut = flow({
    request,
    signsOut: true,
    call: () => setCurrentMember(),
    after: (_none, send) => send({ type: 'left' }),
  });
  await logOut(dispatch);
  expect(getSentTypes()).toEqual(['REQUEST_START', 'REQUEST_DONE', 'left']);
});
