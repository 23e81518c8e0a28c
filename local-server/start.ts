import { createHash } from 'node:crypto';
import { readdirSync, readFileSync, rmSync } from 'node:fs';
import type { AddressInfo } from 'node:net';
import { dirname, join } from 'node:path';
import { number, record } from '@/utils/json';
import { withAnswers } from './areas/chat/answering';
import { openChatConnections } from './areas/chat/connections';
import { findAreas, seedState } from './kernel/area';
import { openFolder, tidyFolder } from './kernel/files';
import { StateFile } from './kernel/store';
import type { World } from './kernel/world';
import { createLocalServer } from './server';

interface StartOptions {
  port: number;
  host?: string;
  /** The file that keeps the state between runs. If undefined, the state is lost at the end. */
  stateFile?: string;
  /** Starts with new sample data instead of the saved state. */
  fresh?: boolean;
  /** Makes other members reply in chats now and then. */
  lively?: boolean;
  /** The folder of the exported app. */
  app?: string;
  print?: (line: string) => void;
}

export interface LocalServer {
  world: World;
  url: string;
  /** Saves the state and closes every connection. */
  stop(): Promise<void>;
}

export async function startLocalServer(options: StartOptions): Promise<LocalServer> {
  const { port, host = '127.0.0.1', stateFile, fresh, lively, app, print = console.log } = options;
  const now = () => Date.now() + world.state.aheadMs;
  const file = new StateFile(stateFile, codeVersion(), () => world.state);
  const areas = findAreas(join(__dirname, 'areas'));
  const folder = openFolder(stateFile && join(dirname(stateFile), 'files'));
  const savedRun = fresh ? undefined : file.load();
  const world: World = {
    state: savedRun?.isCurrent ? savedRun.state : seedState(areas, Date.now(), savedRun?.state),
    folder,
    now,
    save: (isChanged) => file.save(isChanged),
    print,
    push: (...event) => chatConnections.push(...event),
    isOnline: (userId) => chatConnections.isOnline(userId),
  };
  tidyFolder(folder, world.state);
  const server = createLocalServer({
    world,
    areas,
    app,
    runTestCommands(commands) {
      if (commands.reset) {
        world.state = seedState(areas, Date.now());
        tidyFolder(folder, world.state);
      }
      world.state.aheadMs += number(commands.advanceMs);
      for (const area of areas) area.runTestCommands?.(world, commands);
      if (commands.chat || commands.reset) chatConnections.setTrouble(record(commands.chat));
    },
  });
  const chatConnections = openChatConnections(server, world);
  if (lively) world.push = withAnswers(world, chatConnections.push);
  await new Promise<void>((done, failed) => {
    server.once('error', failed);
    server.listen(port, host, done);
  });
  const { port: actualPort } = server.address() as AddressInfo;
  return {
    world,
    url: `http://${host === '0.0.0.0' ? 'localhost' : host}:${actualPort}`,
    async stop() {
      chatConnections.close();
      server.closeAllConnections();
      await new Promise((done) => server.close(done));
      await file.save();
      if (!stateFile) rmSync(folder, { recursive: true, force: true });
    },
  };
}

/**
 * Returns a digest of the code that defines the state. A state saved by other code has another
 * digest.
 */
function codeVersion(): string {
  const digest = createHash('sha256');
  for (const part of ['areas', 'kernel']) {
    const folder = join(__dirname, part);
    const files = readdirSync(folder, { recursive: true, encoding: 'utf8' });
    for (const file of files.filter((name) => /^[^.]+\.ts$/.test(name)).sort()) {
      digest.update(readFileSync(join(folder, file)));
    }
  }
  return digest.digest('base64url');
}
