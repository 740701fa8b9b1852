import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { AvatarFrameData } from '@/models/avatarFrame';
import { AppImage } from '@/ui/image/AppImage';

interface FramedAvatarProps {
  frame: AvatarFrameData | null | undefined;
  size: number;
  /** Keep the frame within `size` and make the avatar smaller; else the frame reaches beyond. */
  shrinkInsideFrame?: boolean;
  /** Draws the round picture at the size that is left for it. */
  children: (size: number) => ReactNode;
}

/** A round picture with a decorative ring around it. */
export function FramedAvatar({ frame, size, shrinkInsideFrame, children }: FramedAvatarProps) {
  const scale = frame?.imageUrl ? frame.scale : 1;
  const avatarSize = shrinkInsideFrame ? size / scale : size;
  const frameSize = avatarSize * scale;
  const inset = (size - frameSize) / 2;
  return (
    <View style={[styles.box, { width: size, height: size }]}>
      {children(avatarSize)}
      {frame?.imageUrl && (
        <AppImage
          url={frame.imageUrl}
          fit="fill"
          fallback={null}
          style={[styles.frame, { left: inset, top: inset, width: frameSize, height: frameSize }]}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  box: { alignItems: 'center', justifyContent: 'center' },
  frame: { position: 'absolute', pointerEvents: 'none' },
});
