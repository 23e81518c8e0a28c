import { useState } from 'react';

export interface SleepTimer {
  /** 0 while it is off. */
  minutes: number;
  set: (minutes: number) => void;
  /** Whether its time has come, which also ends it. */
  isOver: () => boolean;
}

/** Stops what is listened to. It runs from the choice on, also into the next lesson. */
export function useSleepTimer(): SleepTimer {
  const [{ minutes, at }, setTimer] = useState({ minutes: 0, at: 0 });
  return {
    minutes,
    set: (chosen) => setTimer({ minutes: chosen, at: Date.now() + chosen * 60_000 }),
    isOver() {
      if (minutes === 0 || Date.now() < at) return false;
      setTimer({ minutes: 0, at: 0 });
      return true;
    },
  };
}
