export const storePageUrl = process.env.EXPO_PUBLIC_STORE_URL || '/app';

export const storeReview = {
  isAvailable: async (): Promise<boolean> => false,
  request: async (): Promise<void> => {},
  async openStorePage(): Promise<void> {
    window.open(storePageUrl, '_blank', 'noopener');
  },
};
