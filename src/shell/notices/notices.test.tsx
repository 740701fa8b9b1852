import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { registerService } from '@/core/services';
import { ModelService, StickerModel } from '@/models';
import { AccountService } from '@/services/account/AccountService';
import { StickerMasteryNotice } from '@/services/actions/notices';
import { PayloadActionService } from '@/services/actions/PayloadActionService';
import { ThemeService } from '@/services/ThemeService';
import { AppThemeBuilder } from '@/ui/theme/AppThemeScope';
import { ProgressNotice } from './ProgressNotice';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('a double tap pulls a card in, and only a later one sends it away', async () => {
  for (const service of [ModelService, AccountService, ThemeService]) {
    registerService(new service());
  }
  const service = registerService(new PayloadActionService());
  const sticker = StickerModel.register({ id: 5, img_url: '/s.png' });
  const notice = new StickerMasteryNotice(sticker, 1, 4);
  service.notices.set([notice]);
  await render(
    <AppThemeBuilder>
      <ProgressNotice notice={notice} width={300} />
    </AppThemeBuilder>,
  );
  const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));
  const tap = () => fireEvent.press(screen.getByRole('button', { name: /master/ }));

  await pass(1000);
  await tap();
  await pass(300);
  await tap();
  await pass(10_000);
  expect(service.notices.peek()).toHaveLength(1);
  await tap();
  await pass(2000);
  expect(service.notices.peek()).toHaveLength(0);
});
