import { useState } from 'react';

export interface SleepTimer {
  /** 0 if the timer is off. */
  minutes: number;
  setMinutes: (minutes: number) => void;
  /** Returns whether the time is up. If so, also switches the timer off. */
  endIfOver: () => boolean;
}

/** A timer that stops audio lessons. It keeps running when the next lesson starts. */
export function useSleepTimer(): SleepTimer {
  const [{ minutes, endsAt }, setTimer] = useState({ minutes: 0, endsAt: 0 });
  return {
    minutes,
    setMinutes: (newMinutes) =>
      setTimer({ minutes: newMinutes, endsAt: Date.now() + newMinutes * 60_000 }),
    endIfOver() {
      if (minutes === 0 || Date.now() < endsAt) return false;
      setTimer({ minutes: 0, endsAt: 0 });
      return true;
    },
  };
}
