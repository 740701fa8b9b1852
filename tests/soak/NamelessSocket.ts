import { WebSocket } from 'ws';

/** Leaves out whose app it is: this one was built for another address than that of the site here. */
export class NamelessSocket extends WebSocket {
  constructor(address: string) {
    super(address);
  }
}
