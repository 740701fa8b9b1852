/*
 * Checks how picture addresses are fitted to a screen, how a crop is worked out and what an upload
 * gives back. The first parts call the functions directly; the uploads run against a mocked
 * `transport` and a fresh `ModelService` for each test.
 */
import { registerService } from '@/core/services';
import { findRef, MediaItem, ModelService } from '@/models';
import { transport } from '@/platform/transport';
import { closeUpUrl, sizedImageUrl } from './imageAddress';
import { uploadContentImage, uploadPostImage } from './mediaUploads';

const screen = { width: 1100, height: 2400 };

// A box such as `300x200` wins over a single number wherever it stands, and the number is then
// left alone. Only `.jpg` becomes `.webp`.
test.each([
  ['/media/400x300/photo.jpg', '/media/1100x2400/photo.webp'],
  ['/media/300x200/500/photo.png', '/media/1100x2400/500/photo.png'],
  ['/media/500/300x200/photo.png', '/media/500/1100x2400/photo.png'],
  ['/avatars/500/face.png', '/avatars/1100/face.png'],
  ['/media/1100x2400/500/photo.png', '/media/1100x2400/500/photo.png'],
  ['/avatars/face.png', '/avatars/face.png'],
  [null, ''],
])('%s is asked for as %s', (address, sized) => {
  expect(sizedImageUrl(address, screen)).toBe(sized);
});

// No screen is passed, so the default of 1100 by 2400 in `imageAddress` applies. Sides round up to
// hundreds and stop at 4000: 3024 gives 3100, and 4032 would give 4100.
test.each([
  [{ width: 3024, height: 4032 }, '/media/3100x4000/photo.webp'],
  [{ width: 800, height: 9000 }, '/media/800x4000/photo.webp'],
  [{ width: 1000, height: 2000 }, null],
])('of a picture of %j an enlarged one shows %s', (size, expected) => {
  expect(closeUpUrl('/media/1100x2400/photo.webp', size)).toBe(expected);
});

test('a tiny screen still asks for pictures that can be seen', () => {
  expect(sizedImageUrl('/500/face.png', { width: 60, height: 80 })).toBe('/100/face.png');
});

// A crop counts only when both ends are there; missing starts are 0. The fourth row gives (500 -
// 100) / 300. Sizes of 0 lead to 0 / 0 or 1920 / 0, and both fall back to 1.
test.each([
  [{}, [0, 0, 1920, 1080], 1920 / 1080],
  [{ crop_start_x: 100, crop_end_x: 500 }, [0, 0, 1920, 1080], 1920 / 1080],
  [{ crop_end_x: 500, crop_end_y: 250 }, [0, 0, 500, 250], 2],
  [{ crop_start_x: 100, crop_end_x: 500, crop_end_y: 300 }, [100, 0, 500, 300], 4 / 3],
  [{ width: null, height: null }, [0, 0, 0, 0], 1],
  [{ height: null }, [0, 0, 1920, 0], 1],
])('a picture with %j shows %j', (crop, rect, ratio) => {
  const item = MediaItem.fromJson({ id: 1, width: 1920, height: 1080, ...crop });
  // Relies on `cropRect` listing its keys as left, top, right, bottom.
  expect(Object.values(item.cropRect)).toEqual(rect);
  expect(item.cropAspectRatio).toBeCloseTo(ratio);
});

describe('an uploaded picture', () => {
  const file = Promise.resolve({ name: 'owl.png', uri: 'file:///owl.png' });
  // Answers one request only, so it has to be called before each upload.
  const answerWith = (payload: unknown) =>
    jest.mocked(transport).mockResolvedValueOnce({
      status: 200,
      headers: { 'content-type': ['application/json'] },
      text: JSON.stringify({ payload }),
    });

  beforeEach(() => {
    registerService(new ModelService());
  });

  test('of a post is the item that the site made of it', async () => {
    answerWith({ mediaItems: [{ id: 4, width: 20 }] });
    expect(await uploadPostImage(5, file).result).toBe(findRef(MediaItem, 4));
    answerWith({ mediaItems: [] });
    expect(await uploadPostImage(5, file).result).toBeNull();
    answerWith({ success: false, errors: { file: true } });
    await expect(uploadPostImage(5, file).result).rejects.toThrow('error submitting your file');
  });

  test('of a text comes back as it was written', async () => {
    const mediaItem = { id: 6, anything: 'else' };
    answerWith({ mediaItem });
    expect(await uploadContentImage('user-comment', 5, file).result).toEqual(mediaItem);
    expect(jest.mocked(transport).mock.lastCall?.[0].body).toMatchObject({
      fields: { type: 'comment', parent_id: 5 },
    });
    // This payload passes the success check; the error comes from reading it.
    answerWith({});
    await expect(uploadContentImage('user-bio', 5, file).result).rejects.toThrow('no media item');
  });
});
