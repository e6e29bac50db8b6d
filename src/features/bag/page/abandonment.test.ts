import { segmentClient } from '@/core/analytics';
import { checkAndTriggerCartAbandoned } from './abandonment';

test('an abandoned bag is reported to analytics once in three hours, but sooner if the bag was empty in the meantime', async () => {
  const track = jest.spyOn(segmentClient, 'track').mockResolvedValue(undefined as never);
  const begin = Date.now();
  const minutes = 60_000;
  const leave = async (entries: object[], after: number) => {
    jest.spyOn(Date, 'now').mockReturnValue(begin + after * minutes);
    track.mockClear();
    await checkAndTriggerCartAbandoned(entries);
    return track.mock.calls.length;
  };
  const reports = [await leave([{}], 0), await leave([{}], 179), await leave([{}], 181), await leave([], 182)];
  expect([...reports, await leave([{}], 183)]).toEqual([1, 0, 1, 0, 1]);
  jest.restoreAllMocks();
});
