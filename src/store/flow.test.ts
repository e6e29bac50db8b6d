import type { UnknownAction } from 'redux';
import { flow, keyedFlow } from './flow';
import { apiHashRequestActionCreators } from './scheme/keyed';
import { apiRequestActionCreators } from './scheme/requests';

type Data = { name?: string };
const names = { fetchBag: 'FETCH_BAG' } as const;
const { fetchBag: request, init } = apiRequestActionCreators<Data, typeof names>('BAG', names);

let sent: UnknownAction[];
const dispatch = (action: UnknownAction) => sent.push(action);
const types = () => sent.map(({ type }) => type.replace('BAG__', '').replace('__FETCH_BAG', ''));
const call = async (name: string) => name;
const refuse = async () => {
  throw 'refused';
};

beforeEach(() => {
  sent = [];
});

test('a flow stores its data when all that belongs to it is there, and gives its result', async () => {
  const run = flow({
    request,
    call,
    result: async (reply) => {
      expect(types()).toEqual(['REQUEST_START']);
      return reply.length;
    },
    data: (length, name) => ({ name: name + length }),
    options: () => ({ fullUpdate: true }),
    after: (_length, send, [name]) => send({ type: `after ${name}` }),
  });
  const running = run(dispatch, 'abc');
  expect(types()).toEqual(['REQUEST_START']);
  await expect(running).resolves.toBe(3);
  expect(types()).toEqual(['REQUEST_START', 'REQUEST_DONE', 'after abc']);
  expect(sent[1]).toMatchObject({ data: { name: 'abc3' }, options: { fullUpdate: true } });
});

test.each([
  ['the call', flow({ request, call: refuse }), ['REQUEST_START', 'REQUEST_FAIL']],
  [
    'the call at once',
    flow({
      request,
      call: () => {
        throw 'refused';
      },
    }),
    ['REQUEST_START', 'REQUEST_FAIL'],
  ],
  ['what follows', flow({ request, call: () => '', result: refuse }), ['REQUEST_START', 'REQUEST_FAIL']],
  [
    'what follows the done',
    flow({ request, call: () => '', doneFirst: true, result: refuse }),
    ['REQUEST_START', 'REQUEST_DONE', 'REQUEST_FAIL'],
  ],
])('when %s fails, the request and its caller are told', async (_what, run, expected) => {
  await expect(run(dispatch)).rejects.toBe('refused');
  expect(types()).toEqual(expected);
  expect(sent.at(-1)).toMatchObject({ error: 'refused' });
});

test('a flow may never reject, and may end with something else than its own done', async () => {
  await expect(flow({ request, call: refuse, recover: () => 'nothing' })(dispatch)).resolves.toBe('nothing');
  expect(types()).toEqual(['REQUEST_START', 'REQUEST_FAIL']);
  sent = [];
  await expect(flow({ request, call, done: init })(dispatch, 'order')).resolves.toBe('order');
  expect(types()).toEqual(['REQUEST_START', 'INIT']);
});

test('a keyed flow tells its entry alone', async () => {
  const { fetchBag } = apiHashRequestActionCreators<Data, typeof names>('BAG', names);
  await keyedFlow({ request: fetchBag, call, data: (name) => ({ name }) })(dispatch, 'screen', 'abc');
  expect(sent).toMatchObject([{ hashId: 'screen' }, { hashId: 'screen', data: { name: 'abc' } }]);
});
