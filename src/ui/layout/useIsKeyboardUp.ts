import { useEffect, useState } from 'react';
import { Keyboard } from 'react-native';

/** Whether the system's keyboard takes a part of the screen. */
export function useIsKeyboardUp(): boolean {
  const [isUp, setUp] = useState(() => Keyboard.isVisible());
  useEffect(() => {
    const listeners = [
      Keyboard.addListener('keyboardDidShow', () => setUp(true)),
      Keyboard.addListener('keyboardDidHide', () => setUp(false)),
    ];
    return () => {
      for (const listener of listeners) listener.remove();
    };
  }, []);
  return isUp;
}
