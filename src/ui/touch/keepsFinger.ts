import type { GestureResponderEvent } from 'react-native';

/**
 * For a view that follows a finger wherever it goes. Scrollers of Android take it away unless they
 * are told when it comes, which is what the answer does.
 */
export const keepsFinger = (onGrant: (event: GestureResponderEvent) => void) => ({
  onResponderTerminationRequest: () => false,
  onResponderGrant(event: GestureResponderEvent) {
    onGrant(event);
    return true;
  },
});
