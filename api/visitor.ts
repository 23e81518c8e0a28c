import { BackendClient } from './client';
import { account } from './routes/account';
import { app } from './routes/app';
import { community } from './routes/community';
import { methodsOf } from './routes/row';
import { signIn } from './routes/signIn';

const client = new BackendClient();

/**
 * The backend client before signing in: who only looks loads no more than this. Everywhere else it
 * is taken from `backend.ts`, which adds the other routes to it.
 */
export const api = Object.assign(
  client,
  methodsOf({ ...signIn, ...app, ...account, ...community }, client),
);
