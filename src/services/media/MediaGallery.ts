import { attempt } from '@/core/attempt';
import { showErrorGrowl } from '@/core/errors';
import { AppLogger } from '@/core/logger';
import { Ref } from '@/core/ref';
import type {
  CapturedPhoto,
  DeviceGallery,
  GalleryAlbum,
  GalleryAsset,
  PictureSize,
} from '@/platform/gallery';
import { isGifFile } from './isGifFile';
import {
  fitWithinMaxSize,
  isLargerThan,
  type MediaPickerFileType,
  type MediaPickerOptions,
  missedRequirements,
} from './pickerRequirements';

const pickerLogger = new AppLogger('MediaPicker');

/** One album, with how many items of the wanted kind it holds. */
export type GalleryFolder = GalleryAlbum;

/** One chosen item. */
export interface PickedMediaFile {
  /** Null for a photo that was just taken. */
  folder: GalleryFolder | null;
  asset: GalleryAsset;
  isGif: boolean;
  /** The limits that a picture has to be scaled down to before it is uploaded. */
  targetSize: PictureSize | null;
}

/** An item of an album, held against what the caller asked for. */
export interface InspectedAsset {
  asset: GalleryAsset;
  isGif: boolean;
  targetSize: PictureSize | null;
  /** Why it can't be chosen; empty when it can. */
  errors: Ref<readonly string[]>;
  /** Its file is looked into, which an iPhone may have to fetch first. */
  isOpening: Ref<boolean>;
}

interface Inspection {
  answer: Promise<InspectedAsset | null>;
  item?: InspectedAsset | null;
}

interface MediaGallerySettings {
  device: DeviceGallery;
  fileType: MediaPickerFileType;
  /** Without it one may choose as many as one likes. */
  maxCount?: number;
  /** Every item waits for them, no album does. */
  options: MediaPickerOptions | Promise<MediaPickerOptions>;
}

/** The state of one open picker: the albums of the device, the open one, and the chosen items. */
export class MediaGallery {
  readonly hasPermission = new Ref(false);
  readonly folders = new Ref<readonly GalleryFolder[]>([]);
  /** Null shows the list of albums. */
  readonly openFolder = new Ref<GalleryFolder | null>(null);
  readonly selection = new Ref<readonly PickedMediaFile[]>([]);
  /** The device was asked for its albums, and has answered. What was chosen there is looked through. */
  readonly isReady = new Ref(false);

  private readonly inspections = new WeakMap<GalleryFolder, Map<number, Inspection>>();

  constructor(private readonly settings: MediaGallerySettings) {}

  get fileType(): MediaPickerFileType {
    return this.settings.fileType;
  }

  /** People choose in a dialog of the system alone, which they may have closed without a choice. */
  get asksSystem(): boolean {
    return this.settings.device.asksSystem === true;
  }

  /** Asks for the right to read the gallery, then for its albums. */
  start(): Promise<void> {
    return this.enter(async () => {
      const mayRead = this.asksSystem || (await this.settings.device.requestAccess());
      // It is the app's own: nobody has to show their gallery for it.
      await attempt(pickerLogger, 'keep a photo', () => this.chooseLostPhoto());
      return mayRead;
    });
  }

  /**
   * The user may have changed their mind in the system's settings. Nobody is asked: on Android the
   * question itself sends the app away and back, and would be followed by the next one.
   */
  startIfAllowed(): Promise<void> {
    return this.enter(() => this.settings.device.hasAccess());
  }

  private async enter(mayRead: () => Promise<boolean>): Promise<void> {
    await attempt(pickerLogger, 'ask for the gallery', async () => {
      if (!(await mayRead())) return;
      await this.listFolders();
      this.hasPermission.set(true);
    });
    this.isReady.set(true);
  }

  private async listFolders(): Promise<void> {
    if (this.asksSystem) {
      // A photo that was lost is chosen already.
      if (this.selection.peek().length === 0) await this.chooseFiles();
      return;
    }
    try {
      const albums = await this.settings.device.albums(this.fileType);
      const all = albums.filter(({ holdsAll }) => holdsAll);
      const folders = [...all, ...albums.filter(({ holdsAll }) => !holdsAll)];
      this.folders.set(folders);
      this.openFolder.set(folders[0] ?? null);
    } catch (error) {
      pickerLogger.severe('Error getting assets', error, { type: this.fileType });
    }
  }

  /** Lets people choose in a dialog of the system, whatever the app may read. */
  async chooseFiles(): Promise<void> {
    const { device, maxCount } = this.settings;
    try {
      const chosen = await device.chooseFiles(this.fileType, maxCount);
      if (!chosen) return;
      this.folders.set([chosen]);
      this.openFolder.set(chosen);
      await this.selectEligible(chosen);
    } catch (error) {
      pickerLogger.severe('Error getting assets', error, { type: this.fileType });
      showErrorGrowl(error, { alreadyReported: true });
    }
  }

  /**
   * Chooses all fitting files of an album that the user picked in the system's dialog, so that they
   * needn't choose twice.
   */
  private async selectEligible(folder: GalleryFolder): Promise<void> {
    // Large photos take their time, and nobody should go on with only the first of them.
    this.isReady.set(false);
    try {
      for (let index = 0; index < folder.count && !this.isFull; index += 1) {
        const item = await this.inspect(folder, index);
        const isEligible = item?.asset.preview && item.errors.peek().length === 0;
        if (isEligible) await this.toggleAssetSelection(folder, item);
      }
    } finally {
      this.isReady.set(true);
    }
  }

  /** Inspects an item once. If it can't be read, the next call tries again. */
  inspect(folder: GalleryFolder, index: number): Promise<InspectedAsset | null> {
    const known = this.inspections.get(folder) ?? new Map<number, Inspection>();
    this.inspections.set(folder, known);
    const open = known.get(index);
    if (open) return open.answer;
    const inspection: Inspection = { answer: this.lookAt(folder, index) };
    known.set(index, inspection);
    inspection.answer.then(
      (item) => {
        inspection.item = item;
      },
      () => known.delete(index),
    );
    return inspection.answer;
  }

  /** The result of `inspect`, without waiting for it: undefined while there is none. */
  inspected(folder: GalleryFolder, index: number): InspectedAsset | null | undefined {
    return this.inspections.get(folder)?.get(index)?.item;
  }

  private async lookAt(folder: GalleryFolder, index: number): Promise<InspectedAsset | null> {
    const asset = await folder.itemAt(index);
    if (!asset) return null;
    const options = await this.settings.options;
    const isGif = asset.kind === 'image' && (await isGifFile(asset));
    return {
      asset,
      isGif,
      targetSize: isGif || asset.kind !== 'image' ? null : fitWithinMaxSize(asset, options),
      errors: new Ref<readonly string[]>(missedRequirements(asset, isGif, options)),
      isOpening: new Ref(false),
    };
  }

  isSelected({ id }: GalleryAsset): boolean {
    return this.selection.value.some(({ asset }) => asset.id === id);
  }

  get isFull(): boolean {
    const { maxCount } = this.settings;
    return maxCount !== undefined && this.selection.value.length >= maxCount;
  }

  /** Chooses an item, or gives it back. False: it turned out not to be what the caller wants. */
  async toggleAssetSelection(folder: GalleryFolder, inspected: InspectedAsset): Promise<boolean> {
    const { errors, isOpening, ...item } = inspected;
    const { asset } = item;
    if (isOpening.peek()) return true;
    if (this.isSelected(asset)) {
      this.selection.set(this.selection.peek().filter(({ asset: { id } }) => id !== asset.id));
      return true;
    }
    const problem = await this.findProblemOfFile(inspected);
    if (problem) errors.set([...errors.peek(), problem]);
    if (errors.peek().length > 0) return false;
    // The file may have taken its time, in which another one was chosen.
    if (!this.isFull && !this.isSelected(asset)) {
      this.selection.set([...this.selection.peek(), { folder, ...item }]);
    }
    return true;
  }

  /** Only a video that is chosen is worth opening: most are far too large to look into. */
  private async findProblemOfFile({ asset, isOpening }: InspectedAsset): Promise<string | null> {
    const { maxFilesize } = await this.settings.options;
    if (asset.kind !== 'video' || maxFilesize === undefined) return null;
    isOpening.set(true);
    try {
      return (await isLargerThan(asset, maxFilesize)) ? 'Filesize too large' : null;
    } catch {
      return 'Error with file';
    } finally {
      isOpening.set(false);
    }
  }

  /** Takes a photo and keeps it on the device. Null: the user took none. */
  async capture(): Promise<PickedMediaFile | null> {
    const photo = await this.settings.device.capturePhoto();
    return photo && (await this.keepPhoto(photo));
  }

  /** Chooses a photo that was taken for an earlier picker, which the system closed meanwhile. */
  private async chooseLostPhoto(): Promise<void> {
    const photo = this.fileType === 'image' && (await this.settings.device.lostPhoto?.());
    if (photo) this.selection.set([await this.keepPhoto(photo)]);
  }

  private async keepPhoto(photo: CapturedPhoto): Promise<PickedMediaFile> {
    const asset = await this.settings.device.savePhoto(photo);
    const isGif = await isGifFile(asset);
    const targetSize = isGif ? null : fitWithinMaxSize(asset, await this.settings.options);
    return { folder: null, asset, isGif, targetSize };
  }
}
