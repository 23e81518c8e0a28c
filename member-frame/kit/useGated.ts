import { useRef } from 'react';
import { messageOf, Unconfirmed } from '../../utils/failure';
import { inWords } from './errorText';
import { useCached } from './useCached';

/**
 * Loads what a page is about, for its `Gate`. A refusal replaces the content. If the connection is
 * lost, the content of an earlier visit stays, unless the member has pulled the page down: then
 * they see the error.
 */
export function useGated<T>(name: string, id: number, read: (id: number) => Promise<T>) {
  const pulled = useRef(false);

  async function answer(): Promise<{ found?: T; refusal?: string }> {
    const isPulled = pulled.current;
    pulled.current = false;
    try {
      return { found: await read(id) };
    } catch (error) {
      if (error instanceof Unconfirmed && !isPulled) throw error;
      return { refusal: inWords(messageOf(error)) };
    }
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: `name` identifies `read`
  const load = useCached(name, answer, [id]);
  const refusal = load.data?.refusal ?? (load.error && inWords(load.error));
  const error = load.loading ? undefined : refusal;
  const refresh = () => {
    pulled.current = true;
    load.refresh();
  };
  return {
    found: load.loading || error ? undefined : load.data?.found,
    error,
    /** Without an id there is nothing to load. */
    retry: id ? load.reload : undefined,
    load: { ...load, refresh },
  };
}
