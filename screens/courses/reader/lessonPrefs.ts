/*
 * Keeps the text settings in state and in storage. The hook starts with defaults, replaces them
 * once the stored values are loaded, and saves all settings at each change.
 */
import { useEffect, useRef, useState } from 'react';
import { readStored, writeStored } from '@/services/stored';
import { number } from '@/utils/json';

/** The member's text settings for all lessons. */
interface LessonPrefs {
  textScale: number;
  lineSpacing: number;
  mode: 'light' | 'dark';
}

export const TEXT_SCALE_MIN = 0.9;
export const TEXT_SCALE_MAX = 1.6;
export const TEXT_SCALE_STEP = 0.1;

/**
 * Loading compares the stored spacing with this exact value. After a change here, members who had
 * saved the old one would get 1 again.
 */
export const WIDE_SPACING = 1.35;

const DEFAULT_PREFS: LessonPrefs = { textScale: 1, lineSpacing: 1, mode: 'light' };

const KEY = 'v1.lessonPrefs';

/** Rounds to one decimal, so that rounding errors don't add up. */
export function clampScale(scale: number): number {
  return Math.min(Math.max(Math.round(scale * 10) / 10, TEXT_SCALE_MIN), TEXT_SCALE_MAX);
}

export async function loadLessonPrefs(): Promise<LessonPrefs> {
  // Each stored value is checked on its own, so one bad value doesn't reset the others. A scale of
  // 0 becomes 1, and one of 3 becomes 1.6.
  const stored = await readStored(KEY);
  return {
    textScale: clampScale(number(stored.textScale) || 1),
    lineSpacing: stored.lineSpacing === WIDE_SPACING ? WIDE_SPACING : 1,
    mode: stored.mode === 'dark' ? 'dark' : 'light',
  };
}

const saveLessonPrefs = (prefs: LessonPrefs): Promise<void> => writeStored(KEY, prefs);

export function useLessonPrefs() {
  const [prefs, setPrefs] = useState(DEFAULT_PREFS);
  const hasChanged = useRef(false);
  useEffect(() => {
    let isOpen = true;
    loadLessonPrefs().then((stored) => {
      // The member may have changed a setting before this was loaded.
      if (isOpen && !hasChanged.current) setPrefs(stored);
    });
    // A load that ends after unmounting is then ignored.
    return () => {
      isOpen = false;
    };
  }, []);

  function change(changes: Partial<LessonPrefs>): void {
    const next = { ...prefs, ...changes };
    hasChanged.current = true;
    setPrefs(next);
    saveLessonPrefs(next);
  }
  return { prefs, change };
}
