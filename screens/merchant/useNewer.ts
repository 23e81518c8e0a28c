import { useState } from 'react';
import type { AsyncState } from '../../member-frame/kit/useAsync';

/** What a page loaded, until the answer to an action tells of a later state; the next load counts again. */
export function useNewer<T>(load: Pick<AsyncState<T>, 'data'>) {
  const [newer, setNewer] = useState<{ data: T; than: T | undefined }>();
  return {
    data: newer && newer.than === load.data ? newer.data : load.data,
    show: (data: T) => setNewer({ data, than: load.data }),
  };
}
