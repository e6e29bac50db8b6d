import { stage } from '@/platform/stage';
import { DeepLinking } from './deepLinking';
import { handleDeepLink } from './handleDeepLink';

jest.mock('./handleDeepLink', () => ({ handleDeepLink: jest.fn(async () => {}) }));

test('a link that is tapped while the app still starts is followed once there is a screen', async () => {
  stage.emit('links', 'url', { url: 'vell://app/cart' });
  expect(handleDeepLink).not.toHaveBeenCalled();
  DeepLinking.getInstance();
  DeepLinking.getInstance(true);
  await new Promise((resolve) => setTimeout(resolve));
  expect(jest.mocked(handleDeepLink).mock.calls).toEqual([['vell://app/cart']]);
});
