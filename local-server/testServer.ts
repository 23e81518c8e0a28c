import { type LocalServer, startLocalServer } from './start';
import { type Ask, post, signedIn } from './testClient';

/** In Kenya. */
const MONDAY_MORNING = Date.UTC(2026, 0, 5, 7);

type Served<Login extends string> = Record<Login, Ask> & {
  server: LocalServer;
  /** What it has printed. */
  said: string[];
  /** Moves its clock on. */
  pass: (ms: number) => Promise<unknown>;
};

/** Each test has a server of its own: `const { server, member } = newServer('member');` */
export const newServer = <Login extends string>(...logins: Login[]): Served<Login> =>
  served(beforeEach, afterEach, logins);

/** All tests of the file share one. */
export const oneServer = <Login extends string>(...logins: Login[]): Served<Login> =>
  served(beforeAll, afterAll, logins);

function served<Login extends string>(
  before: jest.Lifecycle,
  after: jest.Lifecycle,
  logins: Login[],
): Served<Login> {
  const server = {} as LocalServer;
  const said: string[] = [];
  const asks: Record<string, Ask> = {};
  before(async () => {
    said.length = 0;
    // Near midnight, or a quarter hour, other things happen.
    const real = Date.now;
    const ahead = MONDAY_MORNING - real();
    jest.spyOn(Date, 'now').mockImplementation(() => real() + ahead);
    Object.assign(server, await startLocalServer({ port: 0, say: (line) => said.push(line) }));
    const signIn = async (login: Login) => {
      asks[login] = await signedIn(server, login);
    };
    await Promise.all(logins.map(signIn));
  });
  after(() => {
    jest.mocked(Date.now).mockRestore();
    return server.stop();
  });
  const members = logins.map((login): [Login, Ask] => [
    login,
    (path, params) => (asks[login] as Ask)(path, params),
  ]);
  const pass = (advanceMs: number) => post(server, '/_local', JSON.stringify({ advanceMs }));
  return { server, said, pass, ...Object.fromEntries(members) } as Served<Login>;
}
