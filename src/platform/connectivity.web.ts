export const connectivity = {
  onChange(hear: (online: boolean) => void): () => void {
    const online = () => hear(true);
    const offline = () => hear(false);
    window.addEventListener('online', online);
    window.addEventListener('offline', offline);
    return () => {
      window.removeEventListener('online', online);
      window.removeEventListener('offline', offline);
    };
  },
  check: async (): Promise<boolean> => navigator.onLine,
};
