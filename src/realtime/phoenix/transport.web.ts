import type { OpenTransport } from './transport';

/**
 * Runs in a worker, which holds the socket and passes on in handfuls what arrives. To a page each
 * message is a task of its own, and ten thousand of them leave it no time to draw.
 */
const SOCKET_WORKER = `
  const HANDFUL_MS = 8;
  let socket;
  let frames = [];

  function passOn() {
    if (frames.length > 0) postMessage({ kind: 'frames', frames });
    frames = [];
  }

  const actions = {
    open(url) {
      socket = new WebSocket(url);
      socket.onopen = () => postMessage({ kind: 'open' });
      socket.onmessage = ({ data }) => {
        if (frames.push(data) === 1) setTimeout(passOn, HANDFUL_MS);
      };
      socket.onerror = () => postMessage({ kind: 'error' });
      socket.onclose = ({ code, reason }) => {
        passOn();
        postMessage({ kind: 'end', code, reason });
        close();
      };
    },
    send: (text) => socket.send(text),
    close: (...how) => socket.close(...how),
  };

  onmessage = ({ data: [action, ...values] }) => actions[action](...values);
`;

type News =
  | { kind: 'open' }
  | { kind: 'frames'; frames: unknown[] }
  | { kind: 'error' }
  | { kind: 'end'; code: number; reason: string };

let workerAddress: string | undefined;

export const openWebSocket: OpenTransport = (url, events) => {
  workerAddress ??= URL.createObjectURL(new Blob([SOCKET_WORKER], { type: 'text/javascript' }));
  const worker = new Worker(workerAddress);
  const fail = () => events.onError(new Error('The live connection failed.'));

  worker.onerror = fail;
  worker.onmessage = ({ data: news }: MessageEvent<News>) => {
    if (news.kind === 'frames') for (const frame of news.frames) events.onFrame(frame);
    else if (news.kind === 'open') events.onOpen();
    else if (news.kind === 'error') fail();
    else events.onEnd(news.code, news.reason);
  };
  worker.postMessage(['open', url]);

  return {
    send: (text) => worker.postMessage(['send', text]),
    close: (code, reason = '') =>
      worker.postMessage(code === undefined ? ['close'] : ['close', code, reason]),
  };
};
