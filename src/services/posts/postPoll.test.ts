import {
  newPoll,
  type PollTime,
  pollDuration,
  pollPayload,
  pollProblem,
  pollTimeOf,
} from './postPoll';

test('a poll says what is wrong with it', () => {
  const time = (days: string, hours: string, minutes: string): PollTime => ({
    days,
    hours,
    minutes,
  });
  const short = 'Too short! Polls must be between 5 minutes and 14 days long.';
  const long = 'Too long! Polls must be between 5 minutes and 14 days long.';
  const cases: [PollTime, string[], string | null][] = [
    [time('14', '0', '0'), ['Yes', 'No'], null],
    [time('14', '0', '1'), ['Yes', 'No'], long],
    [time('0', '0', '5'), ['Yes', 'No'], null],
    [time('0', '0', '4'), ['Yes', 'No'], short],
    [time('0', '24', '0'), ['Yes', 'No'], 'Invalid format for Hours or Minutes.'],
    [time('', '1', '0'), ['Yes', 'No'], 'Invalid format for Days, Hours, or Minutes.'],
    [time('1', '0', '0'), ['Yes', '  '], 'Polls need at least 2 choices filled out.'],
    [time('1', '0', '0'), ['Yes', 'No', ''], 'Choice 3 is empty.'],
  ];
  for (const [given, items, problem] of cases) expect(pollProblem(given, items)).toBe(problem);
});

test('a poll goes to the site in parts', () => {
  const duration = pollDuration({ days: '1', hours: '2', minutes: '3' });
  expect(pollPayload({ ...newPoll, duration, items: ['Yes', 'No'] })).toEqual({
    poll_duration: 93_780,
    poll_days: '1',
    poll_hours: '2',
    poll_minutes: '3',
    poll_is_private: false,
    poll_item_count: 2,
    poll_item1: 'Yes',
    poll_item2: 'No',
  });
  expect(pollTimeOf(90 * 60)).toEqual({ days: '0', hours: '1', minutes: '30' });
});
