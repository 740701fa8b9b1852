import { getIfType, type JsonMap, payloadTypes } from '@/core/payload';
import { required, text } from './store/fields';
import { textIdRecord } from './store/textIdRecord';

/** A button inside content. Where it leads is asked for when it is pressed. */
export class CustomButton extends textIdRecord('CustomButton', {
  text,
  imageUrl: required(text),
}) {}

/** The destination in the site's answer about a pressed button. */
export const customButtonTargetUrl = (payload: JsonMap): string =>
  getIfType(payload.target_url, payloadTypes.text) ?? '';
