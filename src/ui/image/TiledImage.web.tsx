import { View, type ViewStyle } from 'react-native';
import type { TiledImageProps } from './TiledImage';

export function TiledImage({ url, tile, style }: TiledImageProps) {
  const background = {
    backgroundImage: `url(${JSON.stringify(url)})`,
    backgroundRepeat: 'repeat',
    backgroundSize: `${tile.width}px ${tile.height}px`,
  } as ViewStyle;
  return <View style={[{ width: '100%', height: '100%' }, background, style]} />;
}
