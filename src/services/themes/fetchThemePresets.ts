import { apiRequest } from '@/core/api';
import { getPayloadList } from '@/core/payload';
import { ThemePreset } from '@/models';

/** The themes that the site offers to everybody. */
export async function fetchThemePresets(): Promise<ThemePreset[]> {
  const { presets } = await apiRequest('/web/theme-presets');
  const offered = ThemePreset.registerList(getPayloadList(presets)).peek();
  return offered.map((preset) => preset.peek());
}
