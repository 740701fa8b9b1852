/*
 * Previews a picked picture inside a width and a height that can be typed in. Both sizes are kept
 * as the text that was typed and are turned into numbers only while rendering, so a half-typed or
 * emptied input stays as it is while the preview falls back to the usual size. The picture and the
 * sizes are separate state: clearing one leaves the other.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { openMediaPicker } from '@/content/media/picker/openMediaPicker';
import type { GalleryAsset } from '@/platform/gallery';
import { AppButton } from '@/ui/button/AppButton';
import { AppTextInput } from '@/ui/forms/inputs/AppTextInput';
import { FormFieldGroup } from '@/ui/forms/inputs/FormFieldGroup';
import { AppImage } from '@/ui/image/AppImage';
import { AspectMediaFrame } from '@/ui/image/AspectMediaFrame';
import { PageFrame } from '@/ui/layout/PageFrame';
import { useScreenSize } from '@/ui/layout/screenSize';
import { PagedScrollView } from '@/ui/lists/PagedScrollView';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';

/** Shows a picture of the device at the sizes that others may see it in. */
export function ImageTesterScreen() {
  const screen = useScreenSize();
  // A screen of 400 by 800 gives 276 by 400. These are worked out on each render, whereas the
  // inputs take them over only at first and on a reset.
  const defaults = { width: screen.width * 0.75 - 24, height: screen.height * 0.5 };
  const [picture, setPicture] = useState<GalleryAsset | null>(null);
  const [maxWidth, setMaxWidth] = useState(`${defaults.width}`);
  const [maxHeight, setMaxHeight] = useState(`${defaults.height}`);

  const choose = async () => {
    // A missing result becomes an empty list, which leaves `picked` undefined, and the picture
    // chosen earlier stays.
    const [picked] = (await openMediaPicker('image', { maxCount: 1 })) ?? [];
    if (picked) setPicture(picked.asset);
  };
  // Takes the defaults of the current render, so after the window has changed its size the inputs
  // get the new ones. The picture is kept.
  const reset = () => {
    setMaxWidth(`${defaults.width}`);
    setMaxHeight(`${defaults.height}`);
  };
  return (
    <PageFrame title="Image Tester">
      <PagedScrollView>
        <View style={styles.page}>
          <AppText>
            {
              'Select an image to preview how it will be seen when rendered for other users.\n\nYou can adjust max width and height values to see the image at different sizes.'
            }
          </AppText>
          <View style={styles.preview}>
            {picture ? (
              <Preview
                picture={picture}
                maxWidth={readSize(maxWidth, defaults.width)}
                maxHeight={readSize(maxHeight, defaults.height)}
              />
            ) : (
              <AppText color="fgMuted">No image selected</AppText>
            )}
          </View>
          <SizeInput label="Max width" value={maxWidth} onChangeText={setMaxWidth} />
          <SizeInput label="Max height" value={maxHeight} onChangeText={setMaxHeight} />
          <AppButton
            label="Choose an image"
            variant="solid"
            primary
            onPress={() => void choose()}
          />
          <AppButton label="Reset max sizes" onPress={reset} />
          {picture && <AppButton label="Clear image" onPress={() => setPicture(null)} />}
        </View>
      </PagedScrollView>
    </PageFrame>
  );
}

/** Reads a size; any other text stands for the usual one. */
function readSize(text: string, usual: number): number {
  // A decimal comma is read as a point: "12,5" gives 12.5. Only the first one is replaced, so
  // "1,000" is read as 1, and "1,000,5" isn't a number and gives the usual size.
  const size = Number(text.replace(',', '.'));
  // NaN fails the comparison with 0, as do an empty text, which Number reads as 0, and negative
  // sizes. The second test keeps out Infinity, which a text such as "1e999" would give.
  return size > 0 && Number.isFinite(size) ? size : usual;
}

interface PreviewProps {
  /**
   * Its own width and height give the aspect ratio, and its width is also an upper bound: with a
   * maximum of 276, a picture of 1600 by 800 gets a ratio of 2 and at most 276, while one 100 wide
   * gets at most 100.
   */
  picture: GalleryAsset;
  maxWidth: number;
  maxHeight: number;
}

/** Smaller pictures keep their size. */
const Preview = ({ picture, maxWidth, maxHeight }: PreviewProps) => (
  <AspectMediaFrame
    aspectRatio={picture.width / picture.height}
    maxWidth={Math.min(maxWidth, picture.width)}
    maxHeight={maxHeight}
    align="center"
    builder={() => <AppImage url={picture.preview} alt="Preview" fit="contain" />}
  />
);

interface SizeInputProps {
  label: string;
  value: string;
  onChangeText: (text: string) => void;
}

/**
 * The props are spread on the input as well, so the label goes both to the group around it and to
 * the input itself.
 */
const SizeInput = (props: SizeInputProps) => (
  <FormFieldGroup label={props.label}>
    <AppTextInput {...props} inputMode="decimal" />
  </FormFieldGroup>
);

const styles = StyleSheet.create({
  page: { padding: space.lg, gap: space.lg },
  preview: { minHeight: 200, justifyContent: 'center', alignItems: 'stretch' },
});
