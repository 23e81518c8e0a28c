import { type LocalServer, startLocalServer } from './start';
import { type Ask, post, signInAs } from './testClient';

/** 10 am in Kenya. */
const MONDAY_MORNING = Date.UTC(2026, 0, 5, 7);

type TestServer<Login extends string> = Record<Login, Ask> & {
  server: LocalServer;
  /** What the server has printed. */
  printed: string[];
  /** Moves the server's clock forward. */
  pass: (ms: number) => Promise<unknown>;
};

/** Starts a new server for each test: `const { server, member } = newServer('member');` */
export const newServer = <Login extends string>(...logins: Login[]): TestServer<Login> =>
  serveAround(beforeEach, afterEach, logins);

/** Starts one server for all tests of the file. */
export const oneServer = <Login extends string>(...logins: Login[]): TestServer<Login> =>
  serveAround(beforeAll, afterAll, logins);

function serveAround<Login extends string>(
  before: jest.Lifecycle,
  after: jest.Lifecycle,
  logins: Login[],
): TestServer<Login> {
  const server = {} as LocalServer;
  const printed: string[] = [];
  const asks: Record<string, Ask> = {};
  before(async () => {
    printed.length = 0;
    // Some things happen at midnight or every quarter of an hour, so tests always start at the same
    // time.
    const realNow = Date.now;
    const aheadMs = MONDAY_MORNING - realNow();
    jest.spyOn(Date, 'now').mockImplementation(() => realNow() + aheadMs);
    Object.assign(server, await startLocalServer({ port: 0, print: (line) => printed.push(line) }));
    const signIn = async (login: Login) => {
      asks[login] = await signInAs(server, login);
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
  return { server, printed, pass, ...Object.fromEntries(members) } as TestServer<Login>;
}
