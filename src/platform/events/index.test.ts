import { back, events } from './index';

test('listeners hear an event in their order, whatever the others do', () => {
  const report = jest.spyOn(console, 'error').mockImplementation(() => {});
  const heard: string[] = [];
  const first = events.on('redirect', () => {
    heard.push('first');
    second.remove();
    events.on('redirect', () => heard.push('new'));
    throw new Error('Listener');
  });
  const second = events.on('redirect', () => heard.push('second'));
  events.on<string>('redirect', (payload) => heard.push(payload));
  events.emit('redirect', '/cart');
  expect(heard).toEqual(['first', '/cart']);
  expect(report).toHaveBeenCalledTimes(1);
  first.remove();
  events.emit('redirect', '/again');
  expect(heard).toEqual(['first', '/cart', '/again', 'new']);
  report.mockRestore();
});

test('the last handler is asked first about the back key, until one has dealt with it', () => {
  const asked: string[] = [];
  const answer = (name: string, handled: boolean) => () => {
    asked.push(name);
    return handled;
  };
  const screen = back.on(answer('screen', true));
  const list = back.on(answer('list', false));
  expect(back.press()).toBe(true);
  expect(asked).toEqual(['list', 'screen']);
  screen.remove();
  expect(back.press()).toBe(false);
  list.remove();
});
