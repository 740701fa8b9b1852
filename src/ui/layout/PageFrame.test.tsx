import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { DeviceEventEmitter, StyleSheet, Text, View } from 'react-native';
import { SafeAreaInsetsContext, useSafeAreaInsets } from 'react-native-safe-area-context';
import { registerService } from '@/core/services';
import { ThemeService } from '@/services/ThemeService';
import { AboveKeyboard } from '@/ui/layout/AboveKeyboard';
import { AppThemeBuilder } from '@/ui/theme/AppThemeScope';
import { PAGE_BAR_HEIGHT, PageFrame } from './PageFrame';

beforeEach(() => void registerService(new ThemeService()));

const insets = { top: 47, bottom: 34, left: 0, right: 0 };
const SCREEN_HEIGHT = 844;
const KEYBOARD_HEIGHT = 336;

const Phone = ({ children }: { children: ReactNode }) => (
  <SafeAreaInsetsContext value={insets}>
    <AppThemeBuilder>{children}</AppThemeBuilder>
  </SafeAreaInsetsContext>
);

test('the foot of a page rises by the height of the keyboard', async () => {
  await render(
    <Phone>
      <PageFrame title="Chat">
        <AboveKeyboard>
          <View testID="foot" />
        </AboveKeyboard>
      </PageFrame>
    </Phone>,
  );
  const body = screen.getByTestId('foot').parent;
  if (!body) throw new Error('Nothing is around the foot.');
  const height = SCREEN_HEIGHT - PAGE_BAR_HEIGHT - insets.top;
  await fireEvent(body, 'layout', {
    nativeEvent: { layout: { x: 0, y: 0, width: 390, height } },
    persist() {},
  });
  const endCoordinates = { screenY: SCREEN_HEIGHT - KEYBOARD_HEIGHT, height: KEYBOARD_HEIGHT };
  await act(async () => void DeviceEventEmitter.emit('keyboardWillShow', { endCoordinates }));
  expect(StyleSheet.flatten(body.props.style).paddingBottom).toBe(KEYBOARD_HEIGHT);
});

const Insets = () => <Text>{JSON.stringify(useSafeAreaInsets())}</Text>;

test.each([
  ['below a bar', undefined, { ...insets, top: 0 }],
  ['without a bar', null, insets],
])('the body of a page %s knows how much the system takes of it', async (_where, bar, left) => {
  await render(
    <Phone>
      <PageFrame bar={bar}>
        <Insets />
      </PageFrame>
    </Phone>,
  );
  expect(screen.getByText(JSON.stringify(left))).toBeTruthy();
});
