/*
 * Draws the sheet in which people choose media, from the state that a `MediaGallery` holds.
 * `LoadStateBuilder` stands in front and goes by the error controller of the limits; `OpenGallery`
 * then puts a bar on top, the grid or a message in the middle, and at times a floating button
 * below. The open folder and the selection live in the gallery, so tiles, title, back rule and
 * buttons work together by setting and reading those refs. The sheet ends through `close`: with
 * the confirmed selection, with one new photo, or with nothing.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { type ErrorController, showErrorGrowl } from '@/core/errors';
import { openAppSettings } from '@/platform/appSettings';
import { CameraDeniedError } from '@/platform/gallery';
import { onLifecycleChange } from '@/platform/lifecycle';
import { useBackRule } from '@/routes/back';
import type { MediaGallery, PickedMediaFile } from '@/services/media/MediaGallery';
import { illustrations } from '@/ui/assets/illustrations';
import { AppButton } from '@/ui/button/AppButton';
import { SheetFoot } from '@/ui/dialogs/SheetFoot';
import { useHiddenSheetEnd } from '@/ui/dialogs/sheetScroll';
import type { CloseModal } from '@/ui/dialogs/showAppDialog';
import { BundledImage } from '@/ui/image/BundledImage';
import { useScreenSize } from '@/ui/layout/screenSize';
import { PagedRows } from '@/ui/lists/PagedScrollView';
import { LoadingMascot } from '@/ui/motion/LoadingMascot';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { LoadStateBuilder } from '@/ui/states/LoadStateBuilder';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import { PickerAssetTile } from './PickerAssetTile';
import { PickerFolderTile } from './PickerFolderTile';
import { showMissingPermissionDialog } from './showMissingPermissionDialog';

/**
 * The widest a picture may get in the grid, apart from its gap. The column count in `GalleryBody`
 * is derived from it.
 */
const LARGEST_CELL = 160;
const GAP = 2;
/**
 * Room left after the last row, so that it can be scrolled clear of the floating button.
 */
const UNDER_BUTTON = 88;

interface MediaPickerSheetProps extends OpenGalleryProps {
  /** The error, if the site's limits could not be read. */
  errors: ErrorController;
}

/** The photos or videos of the device: its albums, what is in them, and why not all can be chosen. */
export const MediaPickerSheet = ({ gallery, errors, close }: MediaPickerSheetProps) => (
  <View style={styles.sheet}>
    <LoadStateBuilder
      asPage={false}
      controller={errors}
      builder={() => <OpenGallery {...{ gallery, close }} />}
    />
  </View>
);

/** In the middle of what is seen of the sheet. */
function Centre({ children }: { children: ReactNode }) {
  // The end of the sheet can be out of sight. Padding by that much moves the middle up to the
  // middle of the visible part.
  const paddingBottom = useHiddenSheetEnd() + space.md;
  return <View style={[styles.centre, { paddingBottom }]}>{children}</View>;
}

/** Gives way to what stands below it where the sheet is low or the letters are large. */
function Picture() {
  // The listed width and height are divided by `scale` to get the layout size: 600 at a scale of 3
  // is drawn 200 wide.
  const { source, width, height, scale } = illustrations.noComments;
  const size = { width: width / scale, height: height / scale };
  return <BundledImage source={source} style={[styles.picture, size]} />;
}

const Loading = () => (
  <Centre>
    <LoadingMascot />
  </Centre>
);

interface OpenGalleryProps {
  gallery: MediaGallery;
  close: CloseModal<PickedMediaFile[]>;
}

function OpenGallery({ gallery, close }: OpenGalleryProps) {
  const view = useReactive(() => ({
    folder: gallery.openFolder.value,
    chosen: gallery.selection.value,
    isReady: gallery.isReady.value,
  }));
  const showFolders = () => gallery.openFolder.set(null);
  // With a folder open, going back leads to the list of folders and leaves the sheet open. In the
  // list itself the rule doesn't apply. `applies` reads the ref when it is called, so it needs no
  // new render to be right.
  useBackRule({
    applies: () => gallery.openFolder.peek() !== null,
    run: showFolders,
    isStep: true,
  });

  // Until the gallery is ready a selection counts as 0, which keeps Confirm and the clear button
  // away.
  const chosenCount = view.isReady ? view.chosen.length : 0;
  // The one button has two tasks: it clears a selection if there is one, and otherwise takes a
  // photo. A picker for videos with nothing chosen has neither, and so needs no room for it under
  // the grid.
  const hasButton = chosenCount > 0 || gallery.fileType === 'image';
  // Confirm hands over a copy of the selection as it is at the tap, so the result is a separate
  // array. Closing passes no argument, which tells the opener that nothing was chosen.
  return (
    <>
      <PickerBar
        title={view.folder ? <FolderTitle {...view.folder} onPress={showFolders} /> : 'Folders'}
        onClose={() => close()}
        chosenCount={chosenCount}
        onConfirm={() => close([...gallery.selection.peek()])}
        onChooseFiles={
          view.isReady && view.folder?.isChoice ? () => void gallery.chooseFiles() : undefined
        }
      />
      <GalleryBody gallery={gallery} bottomSpacing={hasButton ? UNDER_BUTTON : 0} />
      {hasButton && (
        <SheetFoot>
          <AppButton
            icon={chosenCount > 0 ? 'remove' : 'camera'}
            accessibilityLabel={chosenCount > 0 ? 'Clear selection' : 'Take a photo'}
            variant="solid"
            primary
            overlay
            iconSize={40}
            style={styles.floating}
            onPress={() =>
              chosenCount > 0 ? gallery.selection.set([]) : void takePhoto(gallery, close)
            }
          />
        </SheetFoot>
      )}
    </>
  );
}

/**
 * A photo ends the picker at once, as the only file in the result. When `capture` gives nothing
 * the sheet stays open.
 */
async function takePhoto(gallery: MediaGallery, close: CloseModal<PickedMediaFile[]>) {
  try {
    const photo = await gallery.capture();
    if (photo) close([photo]);
  } catch (error) {
    // A refused camera leads to the dialog about the settings, which asks before it opens them.
    // Other errors are only shown. Both are dealt with here because the caller doesn't wait for
    // the promise.
    if (!(error instanceof CameraDeniedError)) showErrorGrowl(error);
    else await showMissingPermissionDialog({ type: 'camera', askFirst: true });
  }
}

interface PickerBarProps {
  title: ReactNode;
  onClose: () => void;
  chosenCount?: number;
  onConfirm?: () => void;
  /** For who can use none of those that are there. */
  onChooseFiles?: () => void;
}

/**
 * Confirm and "Choose files" share one place: with a count above 0 Confirm wins, even if
 * `onChooseFiles` is given. A title in plain text becomes a heading, while an element is placed as
 * it is.
 */
const PickerBar = ({
  title,
  onClose,
  chosenCount = 0,
  onConfirm,
  onChooseFiles,
}: PickerBarProps) => (
  <View style={styles.bar}>
    <AppButton icon="remove" iconSize={20} accessibilityLabel="Close" onPress={onClose} />
    <View style={styles.title}>
      {typeof title === 'string' ? (
        <AppText variant="titleLarge" role="heading">
          {title}
        </AppText>
      ) : (
        title
      )}
    </View>
    {chosenCount > 0 ? (
      <AppButton
        label={`${chosenCount} Confirm`}
        capitalize={false}
        variant="solid"
        primary
        onPress={onConfirm}
      />
    ) : (
      onChooseFiles && <AppButton label="Choose files" variant="outline" onPress={onChooseFiles} />
    )}
  </View>
);

interface FolderTitleProps {
  count: number;
  name: string;
  onPress: () => void;
}

/** The open album. A tap leads to the others. */
function FolderTitle({ count, name, onPress }: FolderTitleProps) {
  const { surface } = usePalette();
  return (
    <Tappable
      aria-label={`${name}, ${count}. Show all folders`}
      onPress={onPress}
      style={styles.folder}
    >
      <AppText size={12} style={[styles.count, { backgroundColor: surface }]}>
        {count}
      </AppText>
      <AppText variant="titleLarge" numberOfLines={1} style={styles.name}>
        {name}
      </AppText>
    </Tappable>
  );
}

/**
 * The order of the checks matters: before the gallery is ready, empty folders mean nothing yet,
 * and a missing permission has to be told apart from a device without media.
 */
function GalleryBody({ gallery, bottomSpacing }: { gallery: MediaGallery; bottomSpacing: number }) {
  const view = useReactive(() => ({
    isReady: gallery.isReady.value,
    mayRead: gallery.hasPermission.value,
    folders: gallery.folders.value,
    folder: gallery.openFolder.value,
  }));
  const { width } = useScreenSize();
  if (!view.isReady) return <Loading />;
  const { folder, folders } = view;
  // A missing permission alone isn't enough to get here. If there are folders in spite of it, they
  // are shown.
  if (!view.mayRead && folders.length === 0) return <NoPermission gallery={gallery} />;

  const cellCount = folder ? folder.count : folders.length;
  if (cellCount === 0) return <NothingThere gallery={gallery} />;
  // Rounding up keeps a cell at or below 162, gap included: a width of 390 gives 390 / 162 = 2.4,
  // so 3 columns of 130, while 324 gives exactly 2 columns of 162.
  const columns = Math.ceil(width / (LARGEST_CELL + GAP));
  // The rows are mere indexes, and each tile looks up its own content. The key differs for each
  // folder and for the list of folders, so React builds a new list on a change and carries no
  // state of the old one over.
  return (
    <PagedRows
      key={folder?.id ?? 'folders'}
      rows={Array.from({ length: cellCount }, (_, index) => index)}
      keyOf={(index) => index}
      columns={columns}
      heightOf={() => width / columns}
      rowsAtOnce={columns}
      bottomSpacing={bottomSpacing}
      renderRow={(index) => (
        <View style={styles.cell}>
          {folder ? (
            <PickerAssetTile {...{ gallery, folder, index }} />
          ) : (
            <PickerFolderTile gallery={gallery} folder={folders[index]} />
          )}
        </View>
      )}
    />
  );
}

/** Looks again when people come back from the system's settings. */
function NoPermission({ gallery }: { gallery: MediaGallery }) {
  const [isBusy, setBusy] = useState(false);
  // What `onLifecycleChange` returns is the effect's cleanup, so the listening ends with this
  // view.
  useEffect(
    () => onLifecycleChange((state) => state === 'resumed' && void gallery.startIfAllowed()),
    [gallery],
  );
  const choose = async () => {
    setBusy(true);
    await gallery.chooseFiles();
    setBusy(false);
  };
  return (
    <Centre>
      <Picture />
      <AppText size={15} align="center" style={styles.message}>
        You haven't given us permission to view your device's media.
      </AppText>
      <AppButton
        label="Choose files"
        variant="solid"
        primary
        loading={isBusy}
        onPress={() => void choose()}
      />
      <AppButton label="Open Device Settings" variant="outline" onPress={openAppSettings} />
    </Centre>
  );
}

/**
 * An empty grid has two explanations. If the gallery asks the system for files, nothing has been
 * chosen yet and a button offers to do so. Otherwise there is nothing to choose, and the text
 * names the place: "You have no videos in this folder to choose from."
 */
function NothingThere({ gallery }: { gallery: MediaGallery }) {
  const folder = useRefValue(gallery.openFolder);
  const what = gallery.fileType === 'video' ? 'videos' : 'images';
  const where = folder ? 'in this folder' : 'on your device';
  return (
    <Centre>
      <Picture />
      <AppText size={15} align="center" style={styles.message}>
        {gallery.asksSystem
          ? `You haven't chosen any ${what} yet.`
          : `You have no ${what} ${where} to choose from.`}
      </AppText>
      {gallery.asksSystem && (
        <AppButton
          label="Choose files"
          variant="outline"
          onPress={() => void gallery.chooseFiles()}
        />
      )}
    </Centre>
  );
}

/**
 * A cell pads itself by half of `GAP` on each side: 1 and 1 make 2 between neighbours, and 1 is
 * left at the outer edges.
 */
const styles = StyleSheet.create({
  sheet: { flex: 1 },
  centre: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.md,
    paddingTop: space.md,
  },
  picture: { flexShrink: 1 },
  message: { maxWidth: 350 },
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 56,
    gap: space.sm,
    paddingLeft: space.xs,
    paddingRight: space.md,
  },
  title: { flex: 1 },
  folder: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    maxWidth: '100%',
    gap: space.xs,
    borderRadius: radius.md,
    paddingHorizontal: 6,
    paddingVertical: 2,
  },
  count: { borderRadius: radius.md, paddingHorizontal: 6, paddingVertical: 2 },
  name: { flexShrink: 1 },
  cell: { aspectRatio: 1, padding: GAP / 2 },
  floating: { alignSelf: 'flex-end', margin: space.lg },
});
