import { useRef } from 'react';
import { messageOf, Unanswered } from '../../utils/failure';
import { inWords } from './errorText';
import { useCached } from './useCached';

/**
 * The load of a page that is about one thing, for a `Gate` to stand before it. What the server
 * refuses is an answer too: only on a lost connection does the content of an earlier visit stand. A
 * member who pulls the page down is told of that as well.
 */
export function useGated<T>(name: string, id: number, read: (id: number) => Promise<T>) {
  const pulled = useRef(false);

  async function answer(): Promise<{ found?: T; refusal?: string }> {
    const isPulled = pulled.current;
    pulled.current = false;
    try {
      return { found: await read(id) };
    } catch (error) {
      if (error instanceof Unanswered && !isPulled) throw error;
      return { refusal: inWords(messageOf(error)) };
    }
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: the name stands for how it is read
  const load = useCached(name, answer, [id]);
  const said = load.data?.refusal ?? (load.error && inWords(load.error));
  const error = load.loading ? undefined : said;
  const refresh = () => {
    pulled.current = true;
    load.refresh();
  };
  return {
    found: load.loading || error ? undefined : load.data?.found,
    error,
    /** Without a number there is nothing to ask for. */
    retry: id ? load.reload : undefined,
    load: { ...load, refresh },
  };
}
