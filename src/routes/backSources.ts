import { BackHandler } from 'react-native';
import { requestBack } from './back';

/** Hears the phone's Back button; with nothing to go back to, the system closes the app. */
export function listenForBack(): () => void {
  const subscription = BackHandler.addEventListener('hardwareBackPress', requestBack);
  return () => subscription.remove();
}
