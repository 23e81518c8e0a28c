import { useRef } from 'react';
import { messageOf, NoReply } from '@/utils/failure';
import { toMemberText } from './errorText';
import { useAppResume } from './useAppResume';
import { useCached } from './useCached';

/**
 * Loads what a page is about, for its `Gate`. A refusal replaces the content. If the connection is
 * lost, the content of an earlier visit stays, unless the member has pulled the page down: then
 * they see the error.
 */
export function useGated<T>(name: string, id: number, read: (id: number) => Promise<T>) {
  const wasPulled = useRef(false);

  async function readOrRefuse(): Promise<{ content?: T; refusal?: string }> {
    const isPulled = wasPulled.current;
    wasPulled.current = false;
    try {
      return { content: await read(id) };
    } catch (error) {
      if (error instanceof NoReply && !isPulled) throw error;
      return { refusal: toMemberText(messageOf(error)) };
    }
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: `name` identifies `read`
  const load = useCached(name, readOrRefuse, [id]);
  const refusal = load.data?.refusal ?? (load.error && toMemberText(load.error));
  const error = load.loading ? undefined : refusal;
  // `useCached` only does this after an error. To it, a refusal is content.
  useAppResume(() => {
    if (error) load.reloadQuietly();
  });
  const refresh = () => {
    wasPulled.current = true;
    load.refresh();
  };
  return {
    content: load.loading || error ? undefined : load.data?.content,
    error,
    /** Without an id there is nothing to load. */
    retry: id ? load.reload : undefined,
    load: { ...load, refresh },
  };
}
