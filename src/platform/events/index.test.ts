import { backKey, events } from './index';

test('listeners get an event in order of subscription, even if one of them throws or removes another', () => {
  const report = jest.spyOn(console, 'error').mockImplementation(() => {});
  const calls: string[] = [];
  const first = events.on('redirect', () => {
    calls.push('first');
    second.remove();
    events.on('redirect', () => calls.push('new'));
    throw new Error('Listener');
  });
  const second = events.on('redirect', () => calls.push('second'));
  events.on<string>('redirect', (payload) => calls.push(payload));
  events.emit('redirect', '/cart');
  expect(calls).toEqual(['first', '/cart']);
  expect(report).toHaveBeenCalledTimes(1);
  first.remove();
  events.emit('redirect', '/again');
  expect(calls).toEqual(['first', '/cart', '/again', 'new']);
  report.mockRestore();
});

test('the back key asks the newest handler first and stops at the one that handles the press', () => {
  const calledHandlers: string[] = [];
  const answer = (name: string, handled: boolean) => () => {
    calledHandlers.push(name);
    return handled;
  };
  const screen = backKey.on(answer('screen', true));
  const list = backKey.on(answer('list', false));
  expect(backKey.press()).toBe(true);
  expect(calledHandlers).toEqual(['list', 'screen']);
  screen.remove();
  expect(backKey.press()).toBe(false);
  list.remove();
});
