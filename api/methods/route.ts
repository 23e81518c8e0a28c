import type { Reply } from '@/utils/reply';
import { toPathSegment } from '@/utils/url';

/** Records have numbers, but some arrive as texts from links and older routes. */
export type Id = number | string;

/** Begins with a slash, so that a param's name in its place is a type error. */
type Path = `/${string}`;

/**
 * A named route of the backend: its path and what its params are made of. The method takes the
 * variable parts of the path first ("<id>"), then one argument for each param that needs one.
 */
interface Route<Args extends unknown[], Result> {
  path: Path;
  /** A plain name sends the argument under this name, unless it is `undefined`. */
  params: readonly (string | Param)[];
  /** The request changes nothing. */
  isRead?: boolean;
  /** If there is no reply, the request ends after seconds, not minutes. */
  isQuick?: boolean;
  /** Only for the types. */
  method?: (...args: Args) => Promise<Result | null>;
}

type Fields = Record<string, unknown>;

interface Param {
  /** Whether the method has an argument for it. */
  hasArgument: boolean;
  /** Returns the fields to add to the params. Those that are `undefined` aren't sent. */
  toFields: (argument: unknown) => Fields;
}

const fromArgument = (toFields: (argument: unknown) => Fields): Param => ({
  hasArgument: true,
  toFields,
});

/** Sends `value` if the argument is empty: `undefined`, null, 0, false or "". */
export const orDefault = (name: string, value: unknown) =>
  fromArgument((argument) => ({ [name]: argument || value }));

/** Sends `value` if the argument is `undefined` or null. 0, false and "" are sent as they are. */
export const ifNone = (name: string, value: unknown) =>
  fromArgument((argument) => ({ [name]: argument ?? value }));

/** Sends `value` only if the argument is `undefined`. null is sent as null. */
export const ifNotGiven = (name: string, value: unknown) =>
  fromArgument((argument) => ({ [name]: argument === undefined ? value : argument }));

/** Sends the argument only if it isn't empty. */
export const ifFilled = (name: string) =>
  fromArgument((argument) => (argument ? { [name]: argument } : {}));

/** Always sends the same value. */
export const fixed = (name: string, value: unknown): Param => ({
  hasArgument: false,
  toFields: () => ({ [name]: value }),
});

/** Sends the fields of the caller's object. They replace earlier params with the same name. */
export const fields = fromArgument((argument) => ({ ...(argument as Fields | undefined) }));

/** For params whose names differ from those in the caller's object. */
export const mapped = <T>(toFields: (argument: Partial<T>) => Fields) =>
  fromArgument((argument) => toFields(argument ?? {}));

/**
 * A route that changes something. The app waits long for the reply, as the change may succeed late.
 */
export function post<Args extends unknown[] = [], Result = Reply>(
  path: Path,
  ...params: (string | Param)[]
): Route<Args, Result> {
  return { path, params };
}

/** A route that changes nothing. The app gives up soon, as a retry does no harm. */
export function readRoute<Args extends unknown[] = [], Result = Reply>(
  path: Path,
  ...params: (string | Param)[]
): Route<Args, Result> {
  return { path, params, isRead: true };
}

/**
 * A route that changes something while the member can't do anything else: they are signing in, or a
 * clock is running. The app gives up soon and throws `ReadFailed`. If it matters whether the change
 * was made, the caller must throw `Unconfirmed` instead.
 */
export function quickPost<Args extends unknown[] = [], Result = Reply>(
  path: Path,
  ...params: (string | Param)[]
): Route<Args, Result> {
  return { path, params, isQuick: true };
}

// biome-ignore lint/suspicious/noExplicitAny: any route fits, whatever it takes and returns
type Routes = Record<string, Route<any, any>>;

type Methods<R extends Routes> = {
  [Name in keyof R]: NonNullable<R[Name]['method']>;
};

interface Client {
  call: (path: string, params: object, options?: { isQuick: true }) => Promise<unknown>;
  /** Gives up soon, and may be sent twice. */
  read: (path: string, params: object) => Promise<unknown>;
}

/** Makes a method for each route. A method sends one request and returns its result unchanged. */
export function methodsOf<R extends Routes>(routes: R, client: Client): Methods<R> {
  const methods: Record<string, (...args: unknown[]) => Promise<unknown>> = {};
  for (const [name, route] of Object.entries(routes)) {
    methods[name] = async (...args) => {
      const request = requestFor(route, args);
      if (route.isRead) return client.read(...request);
      return route.isQuick ? client.call(...request, { isQuick: true }) : client.call(...request);
    };
  }
  return methods as Methods<R>;
}

function requestFor(route: Route<never, unknown>, args: unknown[]): [path: string, params: Fields] {
  const remaining = [...args];
  const path = route.path.replace(/<[^>]+>/g, () => toPathSegment(remaining.shift() as Id));
  const params = route.params.map((param) => {
    if (typeof param === 'string') return { [param]: remaining.shift() };
    return param.toFields(param.hasArgument ? remaining.shift() : undefined);
  });
  return [path, Object.assign({}, ...params)];
}
