import { File, UploadType } from 'expo-file-system';
import { Networking, Platform } from 'react-native';
import { fileType } from './fileType';
import type { HttpAnswer, HttpCall, UploadFile } from './transport';

/**
 * React Native puts together whole uploads in the memory of an iPhone, which ends an app that sends a
 * film. Here one is read from the disk meanwhile. Null: it is none, or the phone is another.
 */
export function sendFilm(
  call: HttpCall,
  fields: Record<string, string>,
  { uri, name, type = fileType(name) }: UploadFile,
): Promise<HttpAnswer> | null {
  if (Platform.OS !== 'ios' || !uri?.startsWith('file:') || !type.startsWith('video/')) return null;
  return upload(call, fields, { uri, type });
}

async function upload(
  { url, headers, onSendProgress, signal }: HttpCall,
  parameters: Record<string, string>,
  { uri, type }: { uri: string; type: string },
): Promise<HttpAnswer> {
  // The system prefers cookies that it has kept, also those from before a sign-out.
  await new Promise((done) => Networking.clearCookies(done));
  const answer = await new File(uri).upload(url, {
    uploadType: UploadType.MULTIPART,
    // The other kind sends again by itself what got no answer.
    sessionType: 'foreground',
    fieldName: 'file',
    mimeType: type,
    ...{ headers, parameters, signal },
    onProgress: ({ bytesSent, totalBytes }) => onSendProgress?.(bytesSent, totalBytes),
  });
  return {
    status: answer.status,
    headers: Object.fromEntries(
      Object.entries(answer.headers).map(([name, value]) => [name.toLowerCase(), [value]]),
    ),
    text: answer.body,
  };
}
