import { addNetworkStateListener, getNetworkStateAsync, NetworkStateType } from 'expo-network';

const isOnline = (type: NetworkStateType | undefined) => type !== NetworkStateType.NONE;

/** Whether the device has any network connection at all. */
export const connectivity = {
  onChange(listener: (online: boolean) => void): () => void {
    const subscription = addNetworkStateListener(({ type }) => listener(isOnline(type)));
    return () => subscription.remove();
  },
  check: async (): Promise<boolean> => isOnline((await getNetworkStateAsync()).type),
};
