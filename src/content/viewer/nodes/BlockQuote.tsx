import type { ReactNode } from 'react';
import { View } from 'react-native';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { space } from '@/ui/theme/spacing';
import { DEFAULT_BLOCK_SPACING } from '../ContentViewerStyle';
import type { RenderScope } from '../RenderScope';

export function BlockQuote({ scope, children }: { scope: RenderScope; children: ReactNode }) {
  const { muted } = usePalette();
  const { blockSpacing = DEFAULT_BLOCK_SPACING } = scope.style;
  return (
    <View
      style={{
        borderLeftWidth: 4,
        borderColor: muted,
        paddingLeft: space.lg,
        paddingVertical: blockSpacing / 2,
      }}
    >
      {children}
    </View>
  );
}
