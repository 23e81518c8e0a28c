import type { Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { number } from '../utils/json';
import { createLocalServer } from './kernel/server';
import { StateFile } from './kernel/store';
import type { World } from './kernel/world';
import { seedState } from './state';

export interface StartOptions {
  port: number;
  host?: string;
  /** The file that keeps the state between runs; none forgets it. */
  stateFile?: string;
  app?: string;
  say?: (line: string) => void;
}

export interface LocalServer {
  server: Server;
  world: World;
  url: string;
  /** Saves the state and closes every connection. */
  stop(): Promise<void>;
}

export async function startLocalServer(options: StartOptions): Promise<LocalServer> {
  const { port, host = '127.0.0.1', stateFile, app, say = console.log } = options;
  let ahead = 0;
  const now = () => Date.now() + ahead;
  const file = new StateFile(stateFile, () => world.state);
  const world: World = {
    state: file.load() ?? seedState(now()),
    now,
    saved: () => file.saved(),
    say,
    push: () => {},
  };
  const server = createLocalServer({
    world,
    app,
    steer(orders) {
      if (orders.reset) {
        ahead = 0;
        world.state = seedState(now());
      }
      ahead += number(orders.advanceMs);
    },
  });
  await new Promise<void>((done, failed) => {
    server.once('error', failed);
    server.listen(port, host, done);
  });
  const { port: actual } = server.address() as AddressInfo;
  return {
    server,
    world,
    url: `http://${host === '0.0.0.0' ? 'localhost' : host}:${actual}`,
    async stop() {
      file.saveNow();
      server.closeAllConnections();
      await new Promise((done) => server.close(done));
    },
  };
}
