import type { ImageContentFit, ImageContentPosition } from 'expo-image';
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { recordFetchedPicture } from '@/platform/pictureCache';
import { useWhenBackOnline } from '../states/useWhenBackOnline';
import { useIsInFront } from '../visibility/useIsInFront';
import { FadingImage } from './FadingImage';
import { MissingImage } from './MissingImage';
import { TiledImage } from './TiledImage';

interface AppImageProps {
  url: string | null | undefined;
  /** A description for people who can't see the picture. Without one it counts as decoration. */
  alt?: string;
  fit?: ImageContentFit;
  /** Covers the area with copies, each `pixelWidth` by `pixelHeight` over `scale` large. */
  repeat?: boolean;
  pixelWidth?: number;
  pixelHeight?: number;
  scale?: number;
  alignment?: ImageContentPosition;
  /** Stands in for a picture that has no address or is broken. */
  fallback?: ReactNode;
  onLoad?: () => void;
  /** It will be enlarged. */
  keepsPixels?: boolean;
  /** Without a size of its own the image fills the view around it. */
  style?: StyleProp<ViewStyle>;
}

/** A picture of the site. One without an address takes no space, a broken one says so. */
export function AppImage(props: AppImageProps) {
  const {
    url,
    alt,
    fit = 'cover',
    alignment = 'center',
    pixelWidth,
    pixelHeight,
    scale = 1,
  } = props;
  const [brokenUrl, setBrokenUrl] = useState<string | null>(null);
  if (!url) return props.fallback;

  const size =
    pixelWidth && pixelHeight ? { width: pixelWidth / scale, height: pixelHeight / scale } : null;
  if (props.repeat && size) {
    return <TiledImage url={url} tile={size} scale={scale} style={props.style} />;
  }

  const box = [styles.fill, size, props.style];
  if (brokenUrl === url) {
    return (
      <>
        <WhenWorthATry goOn={() => setBrokenUrl(null)} />
        {props.fallback === undefined ? <MissingImage style={box} /> : props.fallback}
      </>
    );
  }
  return (
    <FadingImage
      url={url}
      alt={alt ?? ''}
      fit={fit}
      position={alignment}
      onLoad={(isFetched) => {
        if (isFetched) recordFetchedPicture(url);
        props.onLoad?.();
      }}
      onError={() => setBrokenUrl(url)}
      keepsPixels={props.keepsPixels}
      style={box}
    />
  );
}

/**
 * Tries a broken picture again when the connection is back or people return to the page: a weak
 * connection loses pictures without ever being gone. A component of its own, since the hook would
 * cost every picture.
 */
function WhenWorthATry({ goOn }: { goOn: () => void }) {
  useWhenBackOnline(goOn);
  const isInFront = useIsInFront();
  const wasInFront = useRef(isInFront);
  useEffect(() => {
    if (isInFront && !wasInFront.current) goOn();
    wasInFront.current = isInFront;
  });
  return null;
}

const styles = StyleSheet.create({
  fill: { width: '100%', height: '100%' },
});
