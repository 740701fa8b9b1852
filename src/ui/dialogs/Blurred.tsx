import { BlurView } from 'expo-blur';
import { StyleSheet } from 'react-native';

/** Softens what lies behind a dialog. */
export const Blurred = () => <BlurView intensity={8} tint="dark" style={StyleSheet.absoluteFill} />;
