import { Platform } from 'react-native';

/**
 * Cuts off what doesn't fit. Browsers scroll a box that is only `hidden` to what gets the focus
 * in it, and leave it so.
 */
export const clipped = Platform.OS === 'web' ? ('clip' as 'hidden') : 'hidden';
