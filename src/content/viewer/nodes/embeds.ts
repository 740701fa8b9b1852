import { apiPath, encodeSegment, encodeText } from '@/core/address';
import type { IconName } from '@/ui/icons/AppIcon';
import { textAttr } from '../../document/attributes';
import type { ContentNode } from '../../document/ContentNode';

/** Where the services live that texts point to. */
const hosts = {
  videoPage: 'https://www.youtube.com',
  videoThumbnail: 'https://i.ytimg.com',
  audioPlayer: 'https://w.soundcloud.com',
  audioApi: 'https://api.soundcloud.com',
  modelPage: 'https://sketchfab.com',
};

export type EmbedCard =
  | { kind: 'video'; address: string; thumbnail: string }
  | { kind: 'placeholder'; address: string; icon: IconName; label: string };

/** An address inside the query of another one. Slashes may stay as they are there. */
const asQueryValue = (address: string) => encodeText(address).replaceAll('%2F', '/');

const cards: Record<string, (source: string) => EmbedCard> = {
  'youtube-video': (source) => ({
    kind: 'video',
    address: `${hosts.videoPage}/watch?v=${encodeSegment(source)}`,
    thumbnail: hosts.videoThumbnail + apiPath`/vi/${source}/hqdefault.jpg`,
  }),
  'soundcloud-song': (source) => {
    const track = asQueryValue(hosts.audioApi + apiPath`/tracks/${source}`);
    return {
      kind: 'placeholder',
      address: `${hosts.audioPlayer}/player/?url=${track}&color=2f7f6f`,
      icon: 'soundcloud',
      label: 'Listen on SoundCloud',
    };
  },
  'sketchfab-model': (source) => ({
    kind: 'placeholder',
    address: hosts.modelPage + apiPath`/models/${source}`,
    icon: 'sketchfab',
    label: 'View on Sketchfab',
  }),
};

/** Null for a node that says too little; "unknown" for a service that came after this version. */
export function embedCardOf(node: ContentNode): EmbedCard | 'unknown' | null {
  const type = textAttr(node, 'type');
  const source = textAttr(node, 'source');
  if (type === null || source === null) return null;
  const make = Object.hasOwn(cards, type) && cards[type];
  if (!make) return 'unknown';
  // A dot or two can't be part of an address.
  return /^\.{0,2}$/.test(source) ? null : make(source);
}
