/*
 * Drives a picker with no sheet around it: the tests set its tab and its preset, then read back
 * which theme is chosen and whether it can be selected.
 */
import { Theme } from '@/models';
import { ThemePicker } from './ThemePicker';

const preset = (id: number) => Theme.fromJson({ id: 0, theme_preset_id: id });

test('only a preset other than the one that is worn can be selected', () => {
  const picker = new ThemePicker(preset(2));
  expect([picker.tab.value, picker.canSelect.value]).toEqual(['presets', false]);

  picker.preset.set(preset(3));
  expect([picker.choice.value?.themePresetId, picker.canSelect.value]).toEqual([3, true]);
  // Another record of the same preset is no other theme.
  picker.preset.set(preset(2));
  expect(picker.canSelect.value).toBe(false);
  // Null is the site's own look, which differs from preset 2 and so can be selected.
  picker.preset.set(null);
  expect([picker.choice.value, picker.canSelect.value]).toEqual([null, true]);
});

test('a color of one’s own opens with that color, and can be given up', () => {
  const picker = new ThemePicker(Theme.withCustom('#31d6ff'));
  expect([picker.tab.value, picker.canSelect.value]).toEqual(['custom', true]);
  expect(picker.choice.value?.custom).toBe('#31d6ff');

  // The custom color never became a preset, so this tab starts out at null.
  picker.tab.set('presets');
  expect([picker.choice.value, picker.canSelect.value]).toEqual([null, true]);
});
