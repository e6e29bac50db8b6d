import { fireEvent, render, screen } from '@testing-library/react-native';
import { CMSFeedback } from './CMSFeedback';

const mockPost = jest.fn();
jest.mock('@/core/network', () => ({
  KLNetwork: class {
    post = (...request: unknown[]) => mockPost(...request);
  },
}));

afterEach(() => jest.restoreAllMocks());

describe('CMSFeedback', () => {
  beforeEach(() => {
    jest.spyOn(console, 'warn').mockImplementation();
    mockPost.mockReset();
  });
  const write = async () => {
    await fireEvent.press(screen.getByRole('button', { name: 'Report a Site Issue' }));
    await fireEvent.changeText(screen.getByLabelText('Email'), 'ann@example.com');
    await fireEvent.changeText(screen.getByLabelText(/How can we/), 'Too slow & grey');
  };
  const submit = () => fireEvent.press(screen.getByRole('button', { name: 'Submit Feedback' }));

  test('sends nothing until both fields are filled in', async () => {
    const handleSubmit = jest.fn();
    await render(<CMSFeedback onSubmit={handleSubmit} />);
    await fireEvent.press(screen.getByRole('button', { name: 'Report a Site Issue' }));
    await submit();
    expect(screen.getByText('Please provide feedback about your visit')).toBeTruthy();
    expect([handleSubmit.mock.calls, mockPost.mock.calls]).toEqual([[], []]);
  });

  test('keeps the typed text if sending fails, and thanks the shopper after a success', async () => {
    const log = jest.spyOn(console, 'error').mockImplementation();
    const handleSubmit = jest.fn();
    await render(<CMSFeedback propertyId={7} referrer="Home" onSubmit={handleSubmit} />);
    await write();
    mockPost.mockRejectedValueOnce(Object.assign(new Error('offline'), { config: { data: 'ann@example.com' } }));
    await submit();
    expect(screen.getByRole('alert')).toHaveTextContent(/^An error has occurred/);
    expect(log.mock.calls).toEqual([['Feedback not sent', 'offline']]);
    mockPost.mockResolvedValueOnce({});
    await submit();
    expect(screen.getByText('Thank you for your feedback.')).toBeTruthy();
    expect(screen.queryByRole('button', { name: 'Submit Feedback' })).toBeNull();
    const feedback = 'ann@example.com\nToo slow & grey';
    expect(handleSubmit).toHaveBeenLastCalledWith({ vid: undefined, referrer: 'Home', feedback });
    const [address, body] = mockPost.mock.calls[1] ?? [];
    expect(address).toMatch(/\/site_feedback\/feedbacks\/add$/);
    expect([...new URLSearchParams(body)]).toEqual([
      ['Feedback[property_id]', '7'],
      ['Feedback[referrer]', 'Home'],
      ['Feedback[feedback]', feedback],
    ]);
  });
});
