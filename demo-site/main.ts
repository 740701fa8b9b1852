import { createServer } from 'node:http';
import { createDemoSite } from './server.ts';

const port = Number(process.env.PORT ?? 8090);
const host = process.env.HOST ?? '127.0.0.1';

const demoSite = createDemoSite();
const server = createServer((req, res) => {
  if (!demoSite.handleRequest(req, res)) res.writeHead(404).end();
});
server.on('upgrade', (req, socket, head) => {
  if (!demoSite.handleUpgrade(req, socket, head)) socket.destroy();
});
server.listen(port, host, () => console.log(`Demo site: http://${host}:${port}`));
