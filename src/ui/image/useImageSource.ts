import { type RefCallback, useCallback } from 'react';

/**
 * Gives a browser's bare picture its address. React would say it twice, and each time the browser
 * looks for the picture: in a list that scrolls that is most of what a picture costs.
 */
export const useImageSource = (
  url: string,
  onSet?: (image: HTMLImageElement) => void,
): RefCallback<HTMLImageElement> =>
  useCallback(
    (image) => {
      if (!image) return;
      image.src = url;
      onSet?.(image);
    },
    [url, onSet],
  );
