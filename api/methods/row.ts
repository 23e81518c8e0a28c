import type { Reply } from '../../utils/reply';
import { segment } from '../../utils/url';

/** Records have numbers, but some arrive as texts from links and older routes. */
export type Id = number | string;

/**
 * A named route of the backend: its path and what its params are made of. The method takes the
 * variable parts of the path first ("<id>"), then one argument for each param that needs one.
 */
interface Row<Args extends unknown[], Result> {
  path: string;
  /** The name alone sends the argument under it; left out when it is not given. */
  params: readonly (string | Param)[];
  /** It changes nothing. */
  reads?: boolean;
  /** On a dead line it ends after seconds, not minutes. */
  soon?: boolean;
  /** Only for the types. */
  method?: (...args: Args) => Promise<Result | null>;
}

type Fields = Record<string, unknown>;

interface Param {
  /** Whether the method has an argument for it. */
  taken: boolean;
  /** What it adds to the params; members without a value are left out of the body. */
  make: (argument: unknown) => Fields;
}

const taking = (make: (argument: unknown) => Fields): Param => ({ taken: true, make });

/** `value` stands in for an empty argument: none, 0, false or "". */
export const or = (name: string, value: unknown) => taking((given) => ({ [name]: given || value }));

/** `value` stands in for an absent argument or null; 0, false and "" go out as they are. */
export const ifNone = (name: string, value: unknown) =>
  taking((given) => ({ [name]: given ?? value }));

/** `value` stands in only when the argument is left out; null goes out as null. */
export const ifNotGiven = (name: string, value: unknown) =>
  taking((given) => ({ [name]: given === undefined ? value : given }));

/** Sent only when it is not empty. */
export const ifFilled = (name: string) => taking((given) => (given ? { [name]: given } : {}));

/** Always the same. */
export const fixed = (name: string, value: unknown): Param => ({
  taken: false,
  make: () => ({ [name]: value }),
});

/** The members of the caller's object; they win over the params before them. */
export const fields = taking((given) => ({ ...(given as Fields | undefined) }));

/** Params whose names or order the caller's object doesn't share. */
export const shaped = <T>(make: (given: Partial<T>) => Fields) =>
  taking((given) => make((given ?? {}) as Partial<T>));

/** A route that changes something. It is waited for long, as a late answer may still be a yes. */
export function post<Args extends unknown[] = [], Result = Reply>(
  path: string,
  ...params: (string | Param)[]
): Row<Args, Result> {
  return { path, params };
}

/** A route that only tells something: asking again costs nothing, so it is given up soon. */
export function read<Args extends unknown[] = [], Result = Reply>(
  path: string,
  ...params: (string | Param)[]
): Row<Args, Result> {
  return { path, params, reads: true };
}

/**
 * A route that changes something for a member who can do nothing else meanwhile, on the way in or
 * while a clock runs: it is given up soon too, and fails as `Unread`. Where it matters whether it was
 * done all the same, its caller makes that an `Unanswered`.
 */
export function soon<Args extends unknown[] = [], Result = Reply>(
  path: string,
  ...params: (string | Param)[]
): Row<Args, Result> {
  return { path, params, soon: true };
}

// biome-ignore lint/suspicious/noExplicitAny: any row fits, whatever it takes and gives
type Rows = Record<string, Row<any, any>>;

type Methods<R extends Rows> = {
  [Name in keyof R]: NonNullable<R[Name]['method']>;
};

interface Client {
  call: (path: string, params: object, options?: { soon: true }) => Promise<unknown>;
  /** Gives up soon, and may be sent twice. */
  read: (path: string, params: object) => Promise<unknown>;
}

/** Makes the methods of a table of rows; each is one call and gives its result unchanged. */
export function methodsOf<R extends Rows>(rows: R, client: Client): Methods<R> {
  const methods: Record<string, (...args: unknown[]) => Promise<unknown>> = {};
  for (const [name, row] of Object.entries(rows)) {
    methods[name] = async (...args) => {
      const asked = request(row, args);
      if (row.reads) return client.read(...asked);
      return row.soon ? client.call(...asked, { soon: true }) : client.call(...asked);
    };
  }
  return methods as Methods<R>;
}

function request(row: Row<never, unknown>, args: unknown[]): [path: string, params: Fields] {
  const left = [...args];
  const path = row.path.replace(/<[^>]+>/g, () => segment(left.shift() as Id));
  const params = row.params.map((param) => {
    if (typeof param === 'string') return { [param]: left.shift() };
    return param.make(param.taken ? left.shift() : undefined);
  });
  return [path, Object.assign({}, ...params)];
}
