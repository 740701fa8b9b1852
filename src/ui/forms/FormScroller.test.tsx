/*
 * Mounts the scroller with the keyboard library mocked, and submits a form whose field already
 * holds the cursor. The form then emits `cursorSought` instead of focusing again, and the test
 * counts the reactions.
 */
import { render } from '@testing-library/react-native';
import { type Ref, useImperativeHandle } from 'react';
import { AppForm } from './AppForm';
import { FormScroller } from './FormScroller';
import type { TextInputHandle } from './inputs/AppTextInput';

const mockReveal = jest.fn();
/**
 * Jest moves `jest.mock` above the imports, and its factory may use these outer names because they
 * begin with "mock".
 */
function MockScroller({ ref }: { ref: Ref<object> }) {
  useImperativeHandle(ref, () => ({ assureFocusedInputVisible: mockReveal }));
  return null;
}
jest.mock('react-native-keyboard-controller', () => ({
  KeyboardProvider: ({ children }: React.PropsWithChildren) => children,
  KeyboardAwareScrollView: MockScroller,
}));

test('what was refused comes back into view, though the cursor never left it', async () => {
  const { unmount } = await render(<FormScroller />);
  const form = new AppForm({ submitUrl: '/save' });
  form.isOnTop = () => true;
  const name = form.field<string>('name', { asyncValidators: [async () => 'Taken.'] });
  name.input.current = { isFocused: () => true } as TextInputHandle;
  name.edit('mila');
  await form.submit();
  expect(mockReveal).toHaveBeenCalledTimes(1);
  // Unmounting cancels the subscription, so the second refusal, which emits again, adds no call.
  await unmount();
  await form.submit();
  expect(mockReveal).toHaveBeenCalledTimes(1);
});
