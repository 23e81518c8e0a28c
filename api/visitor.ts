import { BackendClient } from './client';
import { account } from './methods/account';
import { app } from './methods/app';
import { community } from './methods/community';
import { methodsOf } from './methods/route';
import { signIn } from './methods/signIn';

const client = new BackendClient();

/**
 * The backend client for pages that are open to visitors, who download only these routes. All other
 * pages import it from `backend.ts`, which adds the other routes.
 */
export const api = Object.assign(
  client,
  methodsOf({ ...signIn, ...app, ...account, ...community }, client),
);
