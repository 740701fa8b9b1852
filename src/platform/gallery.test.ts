/*
 * Follows a photo that Android hands back after the app was closed through a failed save, until
 * its file is used.
 */
import { Platform } from 'react-native';
import { deviceGallery } from './gallery';

jest.mock('expo-file-system', () => ({
  File: class {
    /**
     * `savePhoto` rethrows when the photo's file is gone; this keeps it on the path that still
     * offers the photo.
     */
    exists = true;
  },
}));
jest.mock('expo-image-manipulator', () => ({}));
jest.mock('expo-media-library/legacy', () => ({}));
jest.mock('expo-media-library', () => ({
  MediaType: {},
  Album: { get: () => Promise.reject(new Error('No space left on device')) },
}));
jest.mock('expo-image-picker', () => {
  // `shift` hands the result out once, then null, so a second offer must come from the gallery's
  // own memory.
  const told = [{ assets: [{ uri: 'file:///cache/view.jpg', width: 40, height: 30 }] }];
  return { getPendingResultAsync: async () => told.shift() ?? null };
});

test('a photo that a phone has no room for is offered until it is used', async () => {
  jest.replaceProperty(Platform, 'OS', 'android');
  const pick = async () => {
    const photo = await deviceGallery.lostPhoto?.();
    return photo ? deviceGallery.savePhoto(photo) : null;
  };
  // The save fails and puts the photo back, since nobody has called `file()` yet. The second pick
  // gets it again, and its `file()` call ends the offers.
  await pick();
  const chosen = await pick();
  expect(await chosen?.file()).toMatchObject({ uri: 'file:///cache/view.jpg' });
  expect(await pick()).toBeNull();
});
