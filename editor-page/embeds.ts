import type { CapabilityName } from '@/content/editor/messages';
import type { Capabilities } from './capabilities.ts';

export interface EmbedSource {
  type: 'youtube-video' | 'soundcloud-song' | 'sketchfab-model';
  source: string;
}

const services: [CapabilityName, EmbedSource['type'], RegExp][] = [
  [
    'EmbedVideo',
    'youtube-video',
    /^https?:\/\/(?:www\.|m\.|music\.)?youtube\.com\/(?:watch\?(?:\S*&)?v=|shorts\/|embed\/|live\/)([\w-]{11})(?![\w-])/i,
  ],
  ['EmbedVideo', 'youtube-video', /^https?:\/\/youtu\.be\/([\w-]{11})(?![\w-])/i],
  [
    'EmbedMusic',
    'soundcloud-song',
    /^(https?:\/\/(?:www\.|m\.)?soundcloud\.com\/[\w-]+\/[\w-]+)\/?(?:\?\S*)?$/i,
  ],
  [
    'EmbedModel',
    'sketchfab-model',
    /^https?:\/\/(?:www\.)?sketchfab\.com\/(?:models\/|3d-models\/(?:[\w-]*-)?)([\da-f]{32})\b/i,
  ],
];

/**
 * The embed for an address that stands alone. Songs are known by their address at first: only the
 * site can tell their number.
 */
export function embedOf(address: string, capabilities: Capabilities): EmbedSource | null {
  for (const [capability, type, pattern] of services) {
    const source = capabilities.has(capability) && pattern.exec(address)?.[1];
    if (source) return { type, source };
  }
  return null;
}
