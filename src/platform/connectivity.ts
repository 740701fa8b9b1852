import {
  addNetworkStateListener,
  getNetworkStateAsync,
  type NetworkState,
  NetworkStateType,
} from 'expo-network';

const kindOf = ({ type = NetworkStateType.UNKNOWN }: NetworkState) =>
  type === NetworkStateType.NONE ? null : type;

/** The kind of network that the device is in, as far as the system tells; null without any. */
export const connectivity = {
  onChange(listener: (network: string | null) => void): void {
    addNetworkStateListener((state) => listener(kindOf(state)));
  },
  check: async (): Promise<string | null> => kindOf(await getNetworkStateAsync()),
};
