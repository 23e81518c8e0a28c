/*
 * Builds the HTML for the web view: an area for the drawn page, an element for its text, the
 * library from the backend and the viewer's own script. The library's tag must come first, because
 * the viewer's script looks for pdf.js as soon as it runs and reads the address from that tag by
 * its id.
 */
import { VIEWER_SCRIPT } from './viewerScript';

/**
 * The script replaces pdf.js with pdf.worker.js in this address, so both files must lie in the
 * same folder.
 */
const LIBRARY = '/web/static/lib/pdfjs/build/pdf.js';

/** The page can only load its own scripts, so that a document can't send data anywhere. */
const contentPolicyFor = (origin: string) =>
  [
    "default-src 'none'",
    `script-src 'unsafe-inline' blob: ${origin}`,
    `worker-src blob: ${origin}`,
    "style-src 'unsafe-inline'",
    'img-src blob: data:',
    'font-src blob: data:',
    "form-action 'none'",
  ].join('; ');

/**
 * The script toggles the classes reading and dark on the body, and finds the elements by these
 * ids, so a new name must change in both places.
 */
const STYLE = `
html, body { height: 100%; margin: 0; background: #1e293b; overscroll-behavior-x: none; -webkit-user-select: none; user-select: none; }
#area { position: absolute; inset: 0; overflow: auto; display: flex; touch-action: pan-x pan-y; }
#sheet { margin: auto; padding: 12px; }
#sheet canvas { pointer-events: none; display: block; max-width: none; background: #fff; box-shadow: 0 2px 10px rgba(0, 0, 0, .4); }
#words { display: none; position: absolute; inset: 0; overflow: auto; margin: 0; padding: 20px; box-sizing: border-box; font: 16px/1.6 sans-serif; color: #111827; background: #fff; }
.reading #area { display: none; }
.reading #words { display: block; }
.dark #words { color: #f1f5f9; background: #0b0f17; }
`;

/** Returns the page that renders PDF documents. It loads its library from the backend. */
export const pdfViewerHtml = (origin: string) => `<!doctype html>
<html lang="en">
<head>
<meta charset="utf-8">
<meta http-equiv="Content-Security-Policy" content="${contentPolicyFor(origin)}">
<meta name="viewport" content="width=device-width, initial-scale=1, maximum-scale=1, user-scalable=no">
<title>Document</title>
<style>${STYLE}</style>
</head>
<body>
<div id="area"><div id="sheet"></div></div>
<div id="words" aria-live="polite"></div>
<script id="library" src="${origin}${LIBRARY}"></script>
<script>${VIEWER_SCRIPT}</script>
</body>
</html>`;
