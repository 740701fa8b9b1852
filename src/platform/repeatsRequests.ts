import { Platform } from 'react-native';

/**
 * Browsers send a request again by themselves when a connection that was used before closes without
 * an answer, and nothing keeps them from it. Whoever asks gets the second answer alone.
 */
export const repeatsRequests = Platform.OS === 'web';
