import { Linking } from 'react-native';

/** The system's page about this app, where it is allowed and forbidden things. */
export const openAppSettings = (): void => void Linking.openSettings();
