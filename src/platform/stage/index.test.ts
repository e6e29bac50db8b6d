import { dialogQueue } from '@/platform/dialogs/dialogQueue';
import { stage } from './index';

beforeEach(() => stage.reset());
afterEach(() => jest.restoreAllMocks());

const paymentDialog = {
  kind: 'payments',
  op: 'show',
  args: [12],
  title: 'Pay $ 12?',
  choices: [
    { label: 'Pay', answer: 'paid' },
    { label: 'Fail', answer: new Error('Declined') },
  ],
  fallback: new Error('Closed'),
};

test('answers for the next call come first, then permanent answers, then the fallback', async () => {
  const ask = () => stage.answer('location', 'permission', ['home'], 'denied');
  stage.scriptAnswer('location', 'permission', (place: string) => `granted at ${place}`);
  stage.scriptNextAnswer('location', 'permission', new Error('No signal'));
  stage.scriptNextAnswer('location', 'permission', undefined);
  await expect(ask()).rejects.toThrow('No signal');
  await expect(ask()).resolves.toBeUndefined();
  await expect(ask()).resolves.toBe('granted at home');
  stage.reset();
  await expect(ask()).resolves.toBe('denied');
  expect(() => stage.answerSync('location', 'permission', [], new Error('Off'))).toThrow('Off');
});

test('calls are recorded with their arguments at the time of the call, without secrets', () => {
  const profile = { name: 'Ann', password: 'x' };
  stage.record('marketing', 'set', [profile]);
  profile.name = 'Bea';
  stage.record('marketing', 'flush', []);
  expect(stage.calls('marketing', 'set')).toEqual([
    { kind: 'marketing', op: 'set', args: [{ name: 'Ann', password: '***' }], at: expect.any(Number) },
  ]);
  expect(stage.calls('marketing')).toHaveLength(2);
  expect(stage.calls('payments')).toEqual([]);
});

test('ask opens a dialog and waits for a button, but uses the fallback in unit tests', async () => {
  await expect(stage.ask(paymentDialog)).rejects.toThrow('Closed');
  jest.replaceProperty(stage, 'start', { auto: '0' });
  const answer = stage.ask(paymentDialog);
  const [dialog] = dialogQueue.list();
  expect(dialog).toMatchObject({ title: 'Pay $ 12?', buttons: [{ text: 'Pay' }, { text: 'Fail' }] });
  if (dialog?.buttons[0]) dialogQueue.press(dialog, dialog.buttons[0]);
  await expect(answer).resolves.toBe('paid');
  expect(dialogQueue.list()).toEqual([]);
});

test('a build without the stage records nothing, ignores scripts and opens no dialogs', async () => {
  stage.scriptAnswer('payments', 'show', 'paid');
  jest.replaceProperty(stage, 'isOn', false);
  const listener = jest.fn();
  const listening = stage.listen('payments', 'closed', listener);
  stage.emit('payments', 'closed');
  await expect(stage.ask(paymentDialog)).rejects.toThrow('Closed');
  await expect(stage.answer('payments', 'show', [], 'nothing')).resolves.toBe('nothing');
  expect(listener).not.toHaveBeenCalled();
  expect(stage.calls()).toEqual([]);
  listening.remove();
});
