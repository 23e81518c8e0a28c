/*
 * Hands a base64 document to a web page and relays messages in both directions. When the page
 * reports that it is ready, effects post the document in pieces, then the page, zoom, text mode
 * and dark settings, and post a setting again when it changes. Replies arrive as JSON text and end
 * up in the callback props. Page and zoom aren't kept here: a gesture is only reported, and the
 * parent answers it with new props.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { InnerPage } from '@/platform/InnerPage';
import { BACKEND_ORIGIN } from '@/platform/settings';
import { number, record, text } from '@/utils/json';
import { piecesOf } from '@/utils/piecesOf';
import { pdfViewerHtml } from './viewerPage';

/** The largest number of characters in one message. */
const PDF_CHUNK = 65_536;

/**
 * PdfFailure takes its kinds from this list, and handleMessage checks incoming kinds against it. A
 * new kind also needs an entry in the TEXTS of PdfFailed, or that table no longer compiles.
 */
const FAILURE_KINDS = ['network', 'not_pdf', 'password', 'corrupt', 'unsupported'] as const;

export interface PdfFailure {
  kind: (typeof FAILURE_KINDS)[number];
  detail: string;
}

interface PdfCanvasProps {
  base64: string;
  page: number;
  /** At 1, the page fills the width. */
  zoom: number;
  /** Shows the text of a page instead of the page itself. */
  textMode: boolean;
  dark?: boolean;
  onLoaded: (document: { pageCount: number; sha1: string }) => void;
  onFailed: (failure: PdfFailure) => void;
  onPageGesture: (direction: 'next' | 'prev') => void;
  onZoomGesture: (zoom: number) => void;
}

/** Shows a document in a web view that renders its pages. */
export function PdfCanvas(props: PdfCanvasProps) {
  const { base64, page, zoom, textMode, dark = false, onFailed } = props;
  const viewer = useRef<{ post: (text: string) => void }>(null);
  const [isReady, setReady] = useState(false);
  const sentKey = useRef('');
  // As an effect event, this can be called by the effects below without being one of their
  // dependencies.
  const post = useEffectEvent((message: object) => viewer.current?.post(JSON.stringify(message)));

  useEffect(() => {
    const key = `${base64.length}:${base64.slice(0, 32)}`;
    if (!isReady || base64 === '' || sentKey.current === key) return;
    sentKey.current = key;
    const chunks = chunkBase64(base64);
    // The count goes first, because the page opens the document as soon as it holds that many
    // pieces: 150,000 characters make three.
    post({ type: 'begin', count: chunks.length });
    for (const data of chunks) post({ type: 'chunk', data });
  }, [isReady, base64]);
  // If this arrives before the document is open, the page only stores the values and uses them for
  // its first drawing.
  useEffect(() => {
    if (isReady) post({ type: 'render', page, zoom });
  }, [isReady, page, zoom]);
  useEffect(() => {
    if (isReady) post({ type: 'textMode', on: textMode });
  }, [isReady, textMode]);
  useEffect(() => {
    if (isReady) post({ type: 'dark', on: dark });
  }, [isReady, dark]);

  function handleMessage(data: string) {
    const message = parseMessage(data);
    switch (message.type) {
      case 'ready':
        return setReady(true);
      case 'loaded':
        return props.onLoaded({
          pageCount: number(message.pageCount),
          sha1: text(message.sha1),
        });
      case 'failed':
        return onFailed({
          kind: FAILURE_KINDS.find((kind) => kind === message.kind) ?? 'unsupported',
          detail: text(message.detail),
        });
      case 'pageGesture':
        return props.onPageGesture(message.direction === 'prev' ? 'prev' : 'next');
      case 'zoomGesture':
        return props.onZoomGesture(number(message.zoom, 1));
    }
  }

  return (
    <InnerPage
      ref={viewer}
      title="Document"
      html={pdfViewerHtml(BACKEND_ORIGIN)}
      origin={BACKEND_ORIGIN}
      onMessage={handleMessage}
      onFail={(part) =>
        onFailed({
          kind: 'network',
          detail: part === 'page' ? 'WebView failed to load' : 'pdf.js could not be fetched',
        })
      }
    />
  );
}

export const chunkBase64 = (base64: string): string[] => piecesOf(base64, PDF_CHUNK);

/**
 * Text that isn't JSON becomes an empty object, which matches no case in handleMessage and is
 * ignored.
 */
function parseMessage(data: string) {
  try {
    return record(JSON.parse(data));
  } catch {
    return {};
  }
}
