import { Image } from 'expo-image';
import { useEffect, useState } from 'react';
import { type ImageStyle, type StyleProp, View, type ViewStyle } from 'react-native';
import { AppLogger } from '@/core/logger';
import { readAssetText } from '@/platform/assetText';
import { ThemeService } from '@/services/ThemeService';
import type { AssetSource } from '@/ui/assets/assetSource';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { useThemeScope } from '@/ui/theme/AppThemeScope';
import { recolorDrawing } from '@/ui/theme/brandColors';

interface ThemedDrawingProps {
  /** An SVG file that comes with the app. */
  source: AssetSource;
  alt?: string;
  style: StyleProp<ViewStyle>;
}

const logger = new AppLogger('Drawings');
const texts = new Map<AssetSource, Promise<string>>();

/** A drawing of the app in the colors of the theme around it. */
export function ThemedDrawing({ source, alt, style }: ThemedDrawingProps) {
  const text = useDrawingText(source);
  const { themeRef, palette } = useThemeScope();
  const theme = useReactive(() => themeRef.value ?? ThemeService.instance.theme.value);
  if (text === null) return <View style={style} />;
  const drawing = btoa(recolorDrawing(text, theme, palette));
  return (
    <Image
      source={`data:image/svg+xml;base64,${drawing}`}
      contentFit="contain"
      accessibilityLabel={alt ?? ''}
      style={style as StyleProp<ImageStyle>}
    />
  );
}

/** Each file is read once; until then its place stays empty. */
function useDrawingText(source: AssetSource): string | null {
  const [text, setText] = useState<string | null>(null);
  useEffect(() => {
    let isWanted = true;
    const reading = texts.get(source) ?? readAssetText(source);
    texts.set(source, reading);
    reading.then(
      (read) => isWanted && setText(read),
      (error) => {
        texts.delete(source);
        logger.severe('Failed to read a drawing.', error);
      },
    );
    return () => {
      isWanted = false;
    };
  }, [source]);
  return text;
}
