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
  var drawnPage = 0;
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

  function draw(pageNumber, scale) {
    return doc.getPage(pageNumber).then(function (pdfPage) {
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
        var oldCanvas = sheet.firstChild;
        if (oldCanvas) {
          sheet.removeChild(oldCanvas);
          oldCanvas.width = oldCanvas.height = 0;
        }
        sheet.appendChild(canvas);
        if (pageNumber !== drawnPage) area.hasNewPage = textElement.hasNewPage = true;
        drawnPage = pageNumber;
        showBeginning(area);
        return readText(pdfPage, pageNumber);
      });
    });
  }

  function readText(pdfPage, pageNumber) {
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
        showBeginning(textElement);
        post({ type: 'pageText', page: pageNumber, text: text });
        pdfPage.cleanup();
      },
      function () {}
    );
  }

  function showBeginning(view) {
    // A hidden element can't scroll, so this is called again when it is shown.
    if (!view.hasNewPage || view.clientHeight === 0) return;
    view.hasNewPage = false;
    view.scrollTop = view.scrollLeft = 0;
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
      showBeginning(area);
      showBeginning(textElement);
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

  var swipe = null;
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

  function startSwipe(x, y) {
    swipe = {
      x: x,
      y: y,
      hasMoved: false,
      isAtLeft: area.scrollLeft <= EDGE,
      isAtRight: area.scrollLeft + area.clientWidth >= area.scrollWidth - EDGE,
    };
  }
  function trackSwipe(x) {
    if (swipe && Math.abs(x - swipe.x) > 10) swipe.hasMoved = true;
  }
  function endSwipe(x, y) {
    if (!swipe) return;
    var start = swipe;
    swipe = null;
    var dx = x - start.x;
    var dy = y - start.y;
    if (Math.abs(dx) > 60 && Math.abs(dx) > 1.5 * Math.abs(dy)) {
      if (dx < 0 && start.isAtRight) post({ type: 'pageGesture', direction: 'next' });
      if (dx > 0 && start.isAtLeft) post({ type: 'pageGesture', direction: 'prev' });
      return;
    }
    if (start.hasMoved) return;
    var now = Date.now();
    if (now - lastTap < DOUBLE_TAP_MS) {
      lastTap = 0;
      render(page, zoom > 1.2 ? 1 : 2);
      post({ type: 'zoomGesture', zoom: zoom });
    } else lastTap = now;
  }

  var hasTouched = false;
  function listen(name, handler) {
    document.addEventListener(name, handler, { passive: true });
  }
  listen('touchstart', function (event) {
    hasTouched = true;
    if (event.touches.length === 2) {
      pinch = { distance: fingerDistance(event.touches), zoom: zoom };
      swipe = null;
    } else if (event.touches.length === 1) {
      startSwipe(event.touches[0].clientX, event.touches[0].clientY);
    }
  });
  listen('touchmove', function (event) {
    if (pinch && event.touches.length === 2) {
      render(page, clampZoom((pinch.zoom * fingerDistance(event.touches)) / pinch.distance));
    } else if (event.touches.length === 1) trackSwipe(event.touches[0].clientX);
  });
  listen('touchend', function (event) {
    if (event.touches.length > 0) return;
    if (pinch) {
      pinch = null;
      swipe = null;
      post({ type: 'zoomGesture', zoom: zoom });
    } else if (event.changedTouches.length === 1) {
      endSwipe(event.changedTouches[0].clientX, event.changedTouches[0].clientY);
    }
  });
  listen('touchcancel', function () {
    pinch = swipe = null;
  });
  // A mouse can turn pages too. After a touch, browsers also send mouse events, which are ignored.
  listen('mousedown', function (event) {
    if (!hasTouched) startSwipe(event.clientX, event.clientY);
  });
  listen('mousemove', function (event) {
    if (!hasTouched) trackSwipe(event.clientX);
  });
  listen('mouseup', function (event) {
    if (!hasTouched) endSwipe(event.clientX, event.clientY);
  });

  window.addEventListener('resize', function () {
    render(page, zoom);
  });

  // Some phones send messages from the app to the window, others to the document.
  window.addEventListener('message', handleMessage);
  document.addEventListener('message', handleMessage);
  post({ type: 'ready' });
})();
`;
