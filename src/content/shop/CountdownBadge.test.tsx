/*
 * Renders the badge for each kind of end date and checks its text, or that nothing is rendered.
 */
import { render, screen } from '@testing-library/react-native';
import { registerService } from '@/core/services';
import { ThemeService } from '@/services/ThemeService';
import { AppThemeBuilder } from '@/ui/theme/AppThemeScope';
import { CountdownBadge } from './CountdownBadge';

const HOUR = 3_600_000;
/**
 * The extra half hour keeps the rounded text steady while the test runs: 5 hours is really 5.5,
 * which still reads "5h" moments later.
 */
const inHours = (hours: number) => new Date(Date.now() + (hours + 0.5) * HOUR);

beforeEach(() => registerService(new ThemeService()));

// 24 hours after the epoch is exactly the limit in `hasEnd`, so it counts as no end; one
// millisecond more is a real end, long past.
test.each([
  ['no end', null, null],
  ['an end that stands for none', new Date(24 * HOUR), null],
  ['an end that has passed', new Date(24 * HOUR + 1), 'No longer for sale'],
  ['an end within two days', inHours(5), '5h left to purchase'],
  ['an end far off', inHours(53), '2d left to purchase'],
])('%s', async (_, endsOn, text) => {
  await render(
    <AppThemeBuilder>
      <CountdownBadge endsOn={endsOn} />
    </AppThemeBuilder>,
  );
  if (text) expect(screen.getByText(text)).toBeOnTheScreen();
  else expect(screen.toJSON()).toBeNull();
});
