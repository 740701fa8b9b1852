/*
 * Blurs with the CSS backdrop filter of browsers; the cast gets it past the style type.
 */
import { StyleSheet, View, type ViewStyle } from 'react-native';

const blur = { backdropFilter: 'blur(2px)' } as ViewStyle;

export const Blurred = () => <View style={[StyleSheet.absoluteFill, blur]} />;
