/*
 * Keeps the reading place of a document in state, loads the stored one when the lesson opens, and
 * writes changes back. Saving waits until the stored place has arrived and the page count is
 * known, so that the initial page 1 doesn't overwrite it.
 */
import { useEffect, useState } from 'react';
import {
  loadPdfPosition,
  type PdfPosition,
  savePdfPosition,
  ZOOM_MAX,
  ZOOM_MIN,
} from '../positions';

const ZOOM_STEP = 0.25;

/** Returns the page and zoom of a document, and stores them on the phone. */
export function usePdfPlace(lessonId: number, pageCount: number) {
  const [place, setPlace] = useState<PdfPosition>({ page: 1, zoom: 1 });
  const [isRestored, setRestored] = useState(false);
  // The document may be shorter now.
  const page = Math.min(place.page, pageCount || place.page);
  const { zoom } = place;
  useEffect(() => {
    let isOpen = true;
    loadPdfPosition(lessonId).then((saved) => {
      if (!isOpen) return;
      setPlace(saved);
      setRestored(true);
    });
    return () => {
      isOpen = false;
    };
  }, [lessonId]);
  useEffect(() => {
    if (isRestored && pageCount > 0) savePdfPosition(lessonId, { page, zoom });
  }, [lessonId, isRestored, pageCount, page, zoom]);

  const zoomTo = (next: number) => setPlace({ page, zoom: next });
  // Rounds to two decimals, so a pinched zoom of 1.337 plus one step gives 1.59.
  const step = (change: number) => Math.round((zoom + change) * 100) / 100;
  return {
    page,
    zoom,
    zoomTo,
    zoomOut: () => zoomTo(Math.max(ZOOM_MIN, step(-ZOOM_STEP))),
    zoomIn: () => zoomTo(Math.min(ZOOM_MAX, step(ZOOM_STEP))),
    turn(direction: 'next' | 'prev') {
      const next = page + (direction === 'next' ? 1 : -1);
      // Turning past an end stays there: after page 12 of 12, next gives min(13, 12) = 12.
      setPlace({ page: Math.min(Math.max(next, 1), Math.max(pageCount, 1)), zoom });
    },
  };
}
