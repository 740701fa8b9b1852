/*
 * Gathers the id, make and model of the device, each of which may be null.
 */
import * as Application from 'expo-application';
import * as Device from 'expo-device';
import { Platform } from 'react-native';

interface DeviceInfo {
  id: string | null;
  make: string | null;
  model: string | null;
}

export async function readDeviceInfo(): Promise<DeviceInfo> {
  // Only the iPhone's id has to be awaited; other systems take the Android call.
  const id =
    Platform.OS === 'ios' ? await Application.getIosIdForVendorAsync() : Application.getAndroidId();
  return {
    id,
    make: Device.manufacturer,
    model: Device.modelName,
  };
}
