import { useEffect, useRef } from 'react';

/** Whether the page is still on show, for work that outlives it. */
export function useIsOpen(): () => boolean {
  const open = useRef(false);
  useEffect(() => {
    open.current = true;
    return () => {
      open.current = false;
    };
  }, []);
  return () => open.current;
}
