/**
 * Runs inside the page that shows a document. It isn't compiled, so it may only use what the
 * browsers of old phones support. It only inserts text from the document as plain text.
 */
export const VIEWER_SCRIPT = String.raw`
(function () {
  'use strict';
  var ZOOM_MIN = 0.5;
  var ZOOM_MAX = 4;
  var MARGIN = 24;
  // A larger canvas stays blank on phones with little memory.
  var MAX_PIXELS = 6e6;
  var EDGE = 2;
  var DOUBLE_TAP_MS = 300;
  var NO_TEXT = 'This page has no text that can be read aloud. It may be a scan or an image.';

  var area = document.getElementById('area');
  var sheet = document.getElementById('sheet');
  var textElement = document.getElementById('words');

  function post(message) {
    var text = JSON.stringify(message);
    try {
      if (window.ReactNativeWebView) window.ReactNativeWebView.postMessage(text);
      else if (window.parent !== window) window.parent.postMessage(text, '*');
    } catch (error) {}
  }
  function fail(kind, detail) {
    post({ type: 'failed', kind: kind, detail: detail });
  }

  var lib = window.pdfjsLib;
  if (!lib) return fail('network', 'pdf.js did not load');
  lib.GlobalWorkerOptions.workerSrc = document.getElementById('library').src.replace(
    'pdf.js',
    'pdf.worker.js'
  );

  var chunks = [];
  var chunkCount = 0;
  var doc = null;
  var page = 1;
  var zoom = 1;
  var isDrawing = false;
  var isRenderDue = false;

  function openDocument(bytes) {
    if (bytes[0] !== 0x25 || bytes[1] !== 0x50 || bytes[2] !== 0x44 || bytes[3] !== 0x46) {
      return fail('not_pdf', 'missing %PDF- signature');
    }
    var byteLength = bytes.length;
    digest(bytes).then(function (sha1) {
      // With eval, a document could run its own code.
      return lib.getDocument({ data: bytes, isEvalSupported: false }).promise.then(
        function (newDoc) {
          if (doc) doc.destroy();
          doc = newDoc;
          post({ type: 'loaded', pageCount: doc.numPages, sha1: sha1, byteLength: byteLength });
          render(Math.min(Math.max(page, 1), doc.numPages), zoom);
        },
        function (error) {
          var name = (error && error.name) || String(error);
          if (name === 'PasswordException') fail('password', name);
          else if (name === 'InvalidPDFException') fail('corrupt', name);
          else fail('unsupported', name);
        }
      );
    });
  }

  function digest(bytes) {
    try {
      return crypto.subtle.digest('SHA-1', bytes).then(
        function (hash) {
          return Array.prototype.map
            .call(new Uint8Array(hash), function (byte) {
              return ('0' + byte.toString(16)).slice(-2);
            })
            .join('');
        },
        function () {
          return '';
        }
      );
    } catch (error) {
      return Promise.resolve('');
    }
  }

  function render(nextPage, nextZoom) {
    page = nextPage;
    zoom = nextZoom;
    if (!doc) return;
    if (isDrawing) {
      isRenderDue = true;
      return;
    }
    isDrawing = true;
    draw(page, zoom).then(finishDrawing, function (error) {
      fail('unsupported', (error && error.message) || String(error));
      finishDrawing();
    });
  }

  function finishDrawing() {
    isDrawing = false;
    if (!isRenderDue) return;
    isRenderDue = false;
    render(page, zoom);
  }

  function draw(number, scale) {
    return doc.getPage(number).then(function (pdfPage) {
      var width = pdfPage.getViewport({ scale: 1 }).width;
      var view = pdfPage.getViewport({ scale: ((window.innerWidth - MARGIN) / width) * scale });
      var ratio = Math.min(
        window.devicePixelRatio || 1,
        Math.sqrt(MAX_PIXELS / (view.width * view.height))
      );
      var canvasView = pdfPage.getViewport({ scale: view.scale * ratio });
      // Render to a new canvas and then replace the old one, so that the page doesn't flicker.
      var canvas = document.createElement('canvas');
      canvas.width = Math.floor(canvasView.width);
      canvas.height = Math.floor(canvasView.height);
      canvas.style.width = view.width + 'px';
      canvas.style.height = view.height + 'px';
      var context = canvas.getContext('2d');
      return pdfPage.render({ canvasContext: context, viewport: canvasView }).promise.then(function () {
        var old = sheet.firstChild;
        if (old) {
          sheet.removeChild(old);
          old.width = old.height = 0;
        }
        sheet.appendChild(canvas);
        return readText(pdfPage, number);
      });
    });
  }

  function readText(pdfPage, number) {
    return pdfPage.getTextContent().then(
      function (content) {
        var text = content.items
          .map(function (run) {
            return run.str || '';
          })
          .join(' ')
          .replace(/\s+/g, ' ')
          .trim();
        textElement.textContent = text || NO_TEXT;
        post({ type: 'pageText', page: number, text: text });
        pdfPage.cleanup();
      },
      function () {}
    );
  }

  function handleMessage(event) {
    var message;
    try {
      message = JSON.parse(event.data);
    } catch (error) {
      return;
    }
    if (!message) return;
    if (message.type === 'begin') {
      chunks = [];
      chunkCount = message.count;
    } else if (message.type === 'chunk') {
      chunks.push(message.data);
      if (chunks.length === chunkCount) openChunks();
    } else if (message.type === 'render') {
      render(message.page, message.zoom);
    } else if (message.type === 'textMode') {
      document.body.classList.toggle('reading', message.on === true);
    } else if (message.type === 'dark') {
      document.body.classList.toggle('dark', message.on === true);
    }
  }

  function openChunks() {
    var bytes;
    try {
      var text = atob(chunks.join(''));
      bytes = new Uint8Array(text.length);
      for (var i = 0; i < text.length; i += 1) bytes[i] = text.charCodeAt(i);
    } catch (error) {
      return fail('corrupt', (error && error.message) || String(error));
    } finally {
      chunks = [];
    }
    openDocument(bytes);
  }

  var start = null;
  var pinch = null;
  var lastTap = 0;

  function clampZoom(value) {
    return Math.min(Math.max(value, ZOOM_MIN), ZOOM_MAX);
  }
  function fingerDistance(touches) {
    return Math.hypot(
      touches[0].clientX - touches[1].clientX,
      touches[0].clientY - touches[1].clientY
    );
  }

  function press(x, y) {
    start = {
      x: x,
      y: y,
      moved: false,
      left: area.scrollLeft <= EDGE,
      right: area.scrollLeft + area.clientWidth >= area.scrollWidth - EDGE,
    };
  }
  function move(x) {
    if (start && Math.abs(x - start.x) > 10) start.moved = true;
  }
  function lift(x, y) {
    if (!start) return;
    var from = start;
    start = null;
    var dx = x - from.x;
    var dy = y - from.y;
    if (Math.abs(dx) > 60 && Math.abs(dx) > 1.5 * Math.abs(dy)) {
      if (dx < 0 && from.right) post({ type: 'pageGesture', direction: 'next' });
      if (dx > 0 && from.left) post({ type: 'pageGesture', direction: 'prev' });
      return;
    }
    if (from.moved) return;
    var now = Date.now();
    if (now - lastTap < DOUBLE_TAP_MS) {
      lastTap = 0;
      render(page, zoom > 1.2 ? 1 : 2);
      post({ type: 'zoomGesture', zoom: zoom });
    } else lastTap = now;
  }

  var hasTouched = false;
  function listen(name, act) {
    document.addEventListener(name, act, { passive: true });
  }
  listen('touchstart', function (event) {
    hasTouched = true;
    if (event.touches.length === 2) {
      pinch = { distance: fingerDistance(event.touches), zoom: zoom };
      start = null;
    } else if (event.touches.length === 1) {
      press(event.touches[0].clientX, event.touches[0].clientY);
    }
  });
  listen('touchmove', function (event) {
    if (pinch && event.touches.length === 2) {
      render(page, clampZoom((pinch.zoom * fingerDistance(event.touches)) / pinch.distance));
    } else if (event.touches.length === 1) move(event.touches[0].clientX);
  });
  listen('touchend', function (event) {
    if (event.touches.length > 0) return;
    if (pinch) {
      pinch = null;
      start = null;
      post({ type: 'zoomGesture', zoom: zoom });
    } else if (event.changedTouches.length === 1) {
      lift(event.changedTouches[0].clientX, event.changedTouches[0].clientY);
    }
  });
  listen('touchcancel', function () {
    pinch = start = null;
  });
  // A mouse can turn pages too. After a touch, browsers also send mouse events, which are ignored.
  listen('mousedown', function (event) {
    if (!hasTouched) press(event.clientX, event.clientY);
  });
  listen('mousemove', function (event) {
    if (!hasTouched) move(event.clientX);
  });
  listen('mouseup', function (event) {
    if (!hasTouched) lift(event.clientX, event.clientY);
  });

  // Some phones send messages from the app to the window, others to the document.
  window.addEventListener('message', handleMessage);
  document.addEventListener('message', handleMessage);
  post({ type: 'ready' });
})();
`;
