/*
 * Downloads a lesson's PDF as base64 and keeps the state that the viewer's callbacks change. The
 * address, type and size are checked before the file is handed over, but whether it opens is known
 * only when the viewer calls onLoaded or onFailed. Failures of both stages land in the same state,
 * so the screen has one value to check.
 */
import { useEffect, useReducer, useState } from 'react';
import { api } from '@/api/backend';
import type { Lesson } from '@/member-frame/data/courses';
import { messageOf } from '@/utils/failure';
import type { PdfFailure } from './PdfCanvas';

/** What the viewer knows about the open document. */
interface OpenDocument {
  pageCount: number;
  /** The file's checksum isn't the one that the server has. */
  isReplaced: boolean;
}

/** Downloads the document of a lesson, and tracks whether the viewer could open it. */
export function usePdf(lesson: Lesson) {
  const { mediaUrl, fileSize, fileChecksum = '' } = lesson;
  const [attempt, tryAgain] = useReducer((count: number) => count + 1, 0);
  const [base64, setBase64] = useState('');
  const [document, setDocument] = useState<OpenDocument>();
  const [failure, setFailure] = useState<PdfFailure>();

  // biome-ignore lint/correctness/useExhaustiveDependencies: each attempt downloads the file again
  useEffect(() => {
    // The cleanup doesn't cancel a download. It only makes a late result count for nothing after a
    // retry, a change of file or an unmount.
    let isCurrent = true;
    downloadDocument(mediaUrl, fileSize).then(
      (file) => {
        if (isCurrent) setBase64(file);
      },
      (error: unknown) => {
        if (!isCurrent) return;
        // An UnusableFile brings its own kind. Other errors, such as those from the request, count
        // as network failures.
        const { kind, message } = error instanceof UnusableFile ? error : networkFailure(error);
        setFailure({ kind, detail: message });
      },
    );
    return () => {
      isCurrent = false;
    };
  }, [attempt, mediaUrl, fileSize]);

  return {
    base64,
    document,
    failure,
    onLoaded({ pageCount, sha1 }: { pageCount: number; sha1: string }) {
      // The viewer sends an empty checksum when it can't compute one, and a lesson may have none.
      // Without both, the document isn't marked as replaced.
      const canCompare = fileChecksum !== '' && sha1 !== '';
      const isReplaced = canCompare && sha1.toLowerCase() !== fileChecksum.toLowerCase();
      setDocument({ pageCount, isReplaced });
    },
    onFailed: setFailure,
    retry() {
      setFailure(undefined);
      setDocument(undefined);
      // The viewer would open the damaged file again.
      setBase64('');
      tryAgain();
    },
  };
}

class UnusableFile extends Error {
  constructor(
    readonly kind: PdfFailure['kind'],
    detail: string,
  ) {
    super(detail);
  }
}

const networkFailure = (error: unknown) =>
  ({ kind: 'network', message: messageOf(error) }) as const;

async function downloadDocument(mediaUrl = '', fileSize = 0): Promise<string> {
  if (!mediaUrl) throw new UnusableFile('not_pdf', 'no media_url');
  const { base64, byteLength, mimetype } = await api.fetchFileBase64(mediaUrl);
  // A missing type passes, as does the generic octet-stream, because the viewer checks the first
  // bytes itself. A type such as text/html is refused.
  if (mimetype && !/pdf|octet-stream/i.test(mimetype)) throw new UnusableFile('not_pdf', mimetype);
  // A size of 0 or none means that it is unknown, so there is nothing to compare.
  if (fileSize && byteLength !== fileSize) {
    throw new UnusableFile('corrupt', `expected ${fileSize} bytes, received ${byteLength}`);
  }
  return base64;
}
