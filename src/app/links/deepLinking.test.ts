import { stage } from '@/platform/stage';
import { DeepLinking } from './deepLinking';
import { handleDeepLink } from './handleDeepLink';

jest.mock('./handleDeepLink', () => ({ handleDeepLink: jest.fn(async () => {}) }));

test('a link that arrives while the app starts or restarts is followed as soon as a screen is shown', async () => {
  for (const url of ['vell://app/cart', 'vell://app/pwreset']) {
    jest.clearAllMocks();
    stage.emit('links', 'url', { url });
    expect(handleDeepLink).not.toHaveBeenCalled();
    DeepLinking.getInstance();
    DeepLinking.getInstance(true);
    await new Promise((resolve) => setTimeout(resolve));
    expect(jest.mocked(handleDeepLink).mock.calls).toEqual([[url]]);
    DeepLinking.pause();
  }
});
