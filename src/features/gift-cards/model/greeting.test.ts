import { tr } from '@/i18n';
import { emptyGreeting, greetingRules } from './greeting';

const validGreeting = {
  ...emptyGreeting,
  to: ' ',
  from: 'Sam',
  recipientEmail: 'ann@a.co',
  recipientEmailConfirm: 'ann@a.co',
};
const getRefusedFields = (change: object) =>
  greetingRules(tr)
    .validate({ ...validGreeting, ...change })
    .then(
      () => [],
      ({ inner }: { inner: { path: string }[] }) => inner.map(({ path }) => path),
    );

test.each<[string, object, string[]]>([
  ['needs no message', {}, []],
  ['needs both names', { to: '', from: '' }, ['to', 'from']],
  ['needs a valid e-mail address', { recipientEmail: 'ann@a', recipientEmailConfirm: 'ann@a' }, ['recipientEmail']],
  [
    'needs the same e-mail address twice, with the same capital letters',
    { recipientEmailConfirm: 'Ann@a.co' },
    ['recipientEmailConfirm'],
  ],
])('the form for an e-gift card %s', async (_what, change, fields) => {
  expect(await getRefusedFields(change)).toEqual(fields);
});
