/*
 * Holds the page and zoom that PdfLesson gives to the canvas and the bar. Both start at 1 and are
 * replaced when the stored position arrives. Once the page count is known too, changes are saved.
 * The returned page is limited to that count, so a stored page 30 shows as 20 in a document of 20
 * pages.
 */
import { useEffect, useState } from 'react';
import {
  loadPdfPosition,
  type PdfPosition,
  savePdfPosition,
  ZOOM_MAX,
  ZOOM_MIN,
} from '@/screens/courses/reader/positions';

const ZOOM_STEP = 0.25;

/** Returns the page and zoom of a document, and stores them on the phone. */
export function usePdfPosition(lessonId: number, pageCount: number) {
  const [position, setPosition] = useState<PdfPosition>({ page: 1, zoom: 1 });
  const [isRestored, setRestored] = useState(false);
  // The document may be shorter now.
  const page = Math.min(position.page, pageCount || position.page);
  const { zoom } = position;
  useEffect(() => {
    let isOpen = true;
    loadPdfPosition(lessonId).then((storedPosition) => {
      if (!isOpen) return;
      setPosition(storedPosition);
      setRestored(true);
    });
    return () => {
      isOpen = false;
    };
  }, [lessonId]);
  useEffect(() => {
    if (isRestored && pageCount > 0) savePdfPosition(lessonId, { page, zoom });
  }, [lessonId, isRestored, pageCount, page, zoom]);

  // Applies no limits, since the viewer's script already limits a pinch. zoomOut and zoomIn bring
  // their own.
  const zoomTo = (next: number) => setPosition({ page, zoom: next });
  const zoomAfter = (change: number) => Math.round((zoom + change) * 100) / 100;
  return {
    page,
    zoom,
    zoomTo,
    zoomOut: () => zoomTo(Math.max(ZOOM_MIN, zoomAfter(-ZOOM_STEP))),
    zoomIn: () => zoomTo(Math.min(ZOOM_MAX, zoomAfter(ZOOM_STEP))),
    turnPage(direction: 'next' | 'prev') {
      const next = page + (direction === 'next' ? 1 : -1);
      // With an unknown count of 0 the upper limit is 1, so the page never drops below 1.
      setPosition({ page: Math.min(Math.max(next, 1), Math.max(pageCount, 1)), zoom });
    },
  };
}
