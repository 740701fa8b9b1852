import { StyleSheet, View } from 'react-native';
import { Sprite } from '@/ui/sprite/Sprite';
import { chargeOrb } from '@/ui/sprite/sequences';

/** A glowing unit of charge. */
export const ChargeOrb = ({ size }: { size: number }) => (
  <View style={{ width: size, height: size }}>
    <Sprite sequence={chargeOrb.bottom} size={size} />
    <Sprite sequence={chargeOrb.top} size={size} style={StyleSheet.absoluteFill} />
  </View>
);
