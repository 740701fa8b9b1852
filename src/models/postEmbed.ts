import { isMap, type JsonMap } from '@/core/jsonTypes';
import { AppLogger } from '@/core/logger';
import { flag, oneOrNull, readLate, text, textOrNull } from './store/fields';
import { record } from './store/record';
import { RecordError } from './store/storeModel';

const logger = new AppLogger('PostEmbedModel');

/** A map that travels as JSON text. A broken one is no reason to lose the embed. */
const extraData = readLate<JsonMap>({
  accepts: (value) => typeof value === 'string',
  read: (value) => {
    if (value === '') return {};
    try {
      const data: unknown = JSON.parse(value as string);
      if (!isMap(data)) throw new RecordError('The extra data is no map.');
      return data;
    } catch (error) {
      logger.severe('Error processing extra data.', error);
      return {};
    }
  },
  empty: () => ({}),
});

/** A link that a post shows in full. */
export class PostEmbedModel extends record(
  { kind: 'PostEmbedModel', typeName: 'PostEmbed' },
  { type: text, url: text, extraData, metadata: oneOrNull('EmbedMetadata'), isProcessing: flag },
) {}

/** The title, picture and so on that the linked page gives for itself. */
export class EmbedMetadata extends record('EmbedMetadata', {
  url: text,
  siteUrl: text,
  siteName: text,
  title: text,
  type: textOrNull,
  description: textOrNull,
  imageMediaItem: oneOrNull('MediaItem'),
  imageAlt: textOrNull,
}) {}
