/*
 * Turns a failure into a card with a title, some advice and the buttons that suit it. The kind
 * picks a fixed entry from a table, and the technical detail, if there is one, appears in small
 * type below. An entry marked as final hides the retry button, while the save button depends on
 * the parent passing a callback.
 */
import { StyleSheet, Text } from 'react-native';
import { Button, Card } from '@/member-frame/kit';
import { Icon } from '@/platform/Icon';
import { c, space, type } from '@/theme/tokens';
import { CHECK_CONNECTION } from '@/utils/failure';
import type { PdfFailure } from './PdfCanvas';

/**
 * The corrupt kind isn't final, because a download of the wrong size is also reported as corrupt,
 * and the next attempt may be complete.
 */
const TEXTS: Record<PdfFailure['kind'], { title: string; text: string; isFinal?: boolean }> = {
  network: {
    title: 'Could not load this document',
    text: CHECK_CONNECTION,
  },
  password: {
    title: 'This document is password-protected',
    text: 'Brivano cannot open it. Ask whoever supplied the lesson for an unprotected copy.',
    isFinal: true,
  },
  corrupt: {
    title: 'This document could not be read',
    text: 'The file may have been replaced or damaged since it was uploaded. Please report this lesson.',
  },
  unsupported: {
    title: 'This document cannot be shown here',
    text: 'Save a copy and open it in another app.',
    isFinal: true,
  },
  not_pdf: {
    title: 'This lesson is not a PDF',
    text: 'The file the server sent is not a document. Please report this lesson.',
    isFinal: true,
  },
};

interface PdfFailedProps {
  failure: PdfFailure;
  /**
   * A minimum, so long texts can still stretch the card. PdfLesson passes the height of its viewer
   * frame.
   */
  height: number;
  onRetry: () => void;
  /**
   * Left out when there is nothing to save, for example after a failed download.
   */
  onSave?: () => void;
}

export function PdfFailed({ failure: { kind, detail }, height, onRetry, onSave }: PdfFailedProps) {
  const { title, text, isFinal } = TEXTS[kind];
  return (
    <Card style={[styles.card, { minHeight: height }]}>
      <Icon name="document-outline" size={36} color={c.muted} />
      <Text style={[type.h3, styles.centred]}>{title}</Text>
      <Text style={[type.body, styles.centred]}>{text}</Text>
      {detail !== '' && <Text style={[type.tiny, styles.centred]}>{detail}</Text>}
      {!isFinal && <Button title="Try again" onPress={onRetry} />}
      {onSave && <Button title="Save a copy" variant="secondary" onPress={onSave} />}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { alignItems: 'center', justifyContent: 'center', gap: space.sm },
  centred: { textAlign: 'center' },
});
