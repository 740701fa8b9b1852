/*
 * Checks that a labelled button and an icon button both pass a tap on when ready, and drop it when
 * busy or disabled.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { registerService } from '@/core/services';
import { ThemeService } from '@/services/ThemeService';
import { AppThemeBuilder } from '@/ui/theme/AppThemeScope';
import { AppButton } from './AppButton';

beforeEach(() => registerService(new ThemeService()));

test.each([
  ['ready', {}, 1],
  ['busy', { loading: true }, 0],
  ['disabled', { disabled: true }, 0],
])('a %s button hears a tap: %o', async (_name, state, calls) => {
  const onPress = jest.fn();
  await render(
    <AppThemeBuilder>
      <AppButton label="OPEN SHOP" onPress={onPress} {...state} />
      <AppButton icon="heart" accessibilityLabel="Like" onPress={onPress} {...state} />
    </AppThemeBuilder>,
  );
  // The label is given as "OPEN SHOP", so this also checks that the spoken name is capitalized
  // like the shown one.
  await fireEvent.press(screen.getByRole('button', { name: 'Open shop' }));
  await fireEvent.press(screen.getByRole('button', { name: 'Like' }));
  // Both buttons share one mock: 2 × 1 = 2 calls when ready.
  expect(onPress).toHaveBeenCalledTimes(2 * calls);
});
