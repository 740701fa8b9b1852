import type { SocialSignIn } from './socialSignIn';

/** The demo site plays the other service in a window of its own. */
const standIn = (service: 'google' | 'apple'): SocialSignIn => ({
  isAvailable: true,
  requestToken: () =>
    new Promise((resolve, reject) => {
      const chooser = window.open(`/demo/sign-in/${service}`, 'sign-in', 'width=400,height=600');
      if (!chooser) return reject(new Error('The browser allowed no window.'));
      const settle = (token: string | null) => {
        clearInterval(watch);
        window.removeEventListener('message', listener);
        resolve(token);
      };
      const listener = ({ origin, source, data }: MessageEvent) => {
        if (origin !== location.origin || source !== chooser) return;
        settle(typeof data?.token === 'string' ? data.token : null);
        chooser.close();
      };
      const watch = setInterval(() => chooser.closed && settle(null), 300);
      window.addEventListener('message', listener);
    }),
});

export const googleSignIn = standIn('google');
export const appleSignIn = standIn('apple');
