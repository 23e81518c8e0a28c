import { BackendClient } from './client';
import { account } from './methods/account';
import { app } from './methods/app';
import { community } from './methods/community';
import { methodsOf } from './methods/row';
import { signIn } from './methods/signIn';

const client = new BackendClient();

/**
 * The backend client before signing in: who only looks loads no more than this. Everywhere else it
 * is taken from `backend.ts`, which adds the other routes to it.
 */
export const api = Object.assign(
  client,
  methodsOf({ ...signIn, ...app, ...account, ...community }, client),
);
