/*
 * Joins the download, the stored reading position and the viewer of a PDF lesson, with a bar of
 * controls below. usePdf supplies the file and, after the viewer has opened it, the page count
 * that usePdfPosition needs for its limits. Page and zoom flow down to the canvas, and its
 * gestures come back as calls on the same position object that the bar receives. A failure
 * replaces the whole view until the user retries.
 */
import { useState } from 'react';
import { ActivityIndicator, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import type { Lesson } from '@/member-frame/data/courses';
import { Notice } from '@/member-frame/kit/Notice';
import { LiveRegion } from '@/platform/LiveRegion';
import { c, radius, space, type } from '@/theme/tokens';
import { PdfBar } from './PdfBar';
import { PdfCanvas } from './PdfCanvas';
import { PdfFailed } from './PdfFailed';
import { saveCopy } from './saveCopy';
import { usePdf } from './usePdf';
import { usePdfPosition } from './usePdfPosition';

interface PdfLessonProps {
  lesson: Lesson;
  /** Shows the text of the pages. The setting also applies to the next document. */
  isTextMode: boolean;
  onTextMode: (isOn: boolean) => void;
}

export default function PdfLesson({ lesson, isTextMode, onTextMode }: PdfLessonProps) {
  const { height: windowHeight } = useWindowDimensions();
  // Takes 55% of the window, but at least 320 and at most 720: a window height of 800 gives 440,
  // and one of 500 gives 320 instead of 275.
  const height = Math.min(720, Math.max(320, Math.round(windowHeight * 0.55)));
  const { base64, document, failure, onLoaded, onFailed, retry } = usePdf(lesson);
  // Until the document has loaded the count is 0, which the hook treats as unknown: it doesn't
  // limit the page and doesn't save.
  const position = usePdfPosition(lesson.id, document?.pageCount ?? 0);
  const [isMenuOpen, setMenuOpen] = useState(false);
  // Does nothing but close the menu while the file is still downloading. The promise isn't
  // awaited, because saveCopy shows its own alert when sharing fails.
  const saveDocument = () => {
    setMenuOpen(false);
    if (base64) saveCopy(lesson, base64);
  };

  // This return must stay below the hooks, which have to run on each render. It unmounts the
  // canvas, so a retry starts with a new web page. A file that arrived but can't be opened, such
  // as one with a password, can still be saved if the lesson allows it.
  if (failure) {
    return (
      <PdfFailed
        failure={failure}
        height={height}
        onRetry={retry}
        onSave={base64 && lesson.downloadable ? saveDocument : undefined}
      />
    );
  }
  // The canvas is mounted under the waiting cover, since only its page can report that the
  // document has loaded.
  return (
    <View style={styles.lesson}>
      <View style={[styles.frame, { height }]}>
        {base64 !== '' && (
          <PdfCanvas
            base64={base64}
            page={position.page}
            zoom={position.zoom}
            textMode={isTextMode}
            onLoaded={onLoaded}
            onFailed={onFailed}
            onPageGesture={position.turnPage}
            onZoomGesture={position.zoomTo}
          />
        )}
        {!document && (
          <LiveRegion role="status" style={styles.cover}>
            <ActivityIndicator color={c.white} />
            <Text style={styles.waiting}>
              {base64 ? 'Opening the document…' : 'Downloading the document…'}
            </Text>
          </LiveRegion>
        )}
      </View>
      <PdfBar
        position={position}
        pageCount={document?.pageCount}
        isTextMode={isTextMode}
        isMenuOpen={isMenuOpen}
        onMenu={() => setMenuOpen(!isMenuOpen)}
        onTextMode={() => {
          onTextMode(!isTextMode);
          setMenuOpen(false);
        }}
        onSave={lesson.downloadable ? saveDocument : undefined}
      />
      <Text style={styles.hint}>Swipe to move between pages · Pinch to zoom</Text>
      {document?.isReplaced && (
        <Notice
          tone="red"
          icon="warning-outline"
          text="This document does not match the one the server recorded. It may have been replaced."
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  lesson: { marginBottom: space.md },
  frame: { overflow: 'hidden', borderRadius: radius.md, backgroundColor: '#1E293B' },
  cover: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.sm,
    backgroundColor: '#1E293B',
  },
  waiting: { ...type.body, color: c.white },
  hint: { ...type.small, marginVertical: space.sm, textAlign: 'center' },
});
