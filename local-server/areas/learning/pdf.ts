/**
 * Writes simple documents, so that lessons have some to show without large files in the repository.
 */

const LINE_LENGTH = 78;
/** Any value will do: without the password, nobody can tell that it isn't a real one. */
const ENCRYPTION = '<< /Filter /Standard /V 1 /R 2 /O 3 0 R /U 3 0 R /P -4 >>';

/**
 * An object's number is its place in the list plus one, and the references are written as fixed
 * numbers. Inserting an object before the pages means changing them too.
 */
export function pdfOf(pages: { title: string; text: string }[], isLocked = false): Buffer {
  // Four objects come first, then two for each page: the third page is object 9, its content
  // object 10.
  const firstPageId = 5;
  const kids = pages.map((_, index) => `${firstPageId + 2 * index} 0 R`).join(' ');
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    `<< /Type /Pages /Count ${pages.length} /Kids [${kids}] >>`,
    `<${'5a'.repeat(32)}>`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /Encoding /WinAnsiEncoding >>',
    ...pages.flatMap(({ title, text }, index) => {
      const drawing = drawingOf(title, text, `${index + 1} / ${pages.length}`);
      return [
        `<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents ${firstPageId + 2 * index + 1} 0 R /Resources << /Font << /F 4 0 R >> >> >>`,
        `<< /Length ${drawing.length} >>\nstream\n${drawing}\nendstream`,
      ];
    }),
  ];
  // Latin-1 writes one byte per character, so string lengths can serve as byte offsets and stream
  // lengths.
  let file = '%PDF-1.4\n';
  const offsets = objects.map((object, index) => {
    // Has to be read before the object is appended, since the table points to its beginning.
    const offset = file.length;
    file += `${index + 1} 0 obj\n${object}\nendobj\n`;
    return `${String(offset).padStart(10, '0')} 00000 n \n`;
  });
  const encryption = isLocked ? ` /Encrypt ${ENCRYPTION} /ID [<00> <00>]` : '';
  const table = `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${offsets.join('')}`;
  // Here file still ends before the table, so its length is where the table starts.
  const end = `trailer\n<< /Size ${objects.length + 1} /Root 1 0 R${encryption} >>\nstartxref\n${file.length}\n%%EOF\n`;
  return Buffer.from(file + table + end, 'latin1');
}

function drawingOf(title: string, text: string, footer: string): string {
  // An empty line stays as one empty string, which keeps the gap between paragraphs.
  const lines = text.split('\n').flatMap(wrapText);
  return [
    `BT /F 22 Tf 56 770 Td (${escapeText(title)}) Tj ET`,
    `BT /F 13 Tf 19 TL 56 730 Td ${lines.map((line) => `(${escapeText(line)}) Tj T*`).join(' ')} ET`,
    `BT /F 11 Tf 280 40 Td (${footer}) Tj ET`,
  ].join('\n');
}

const wrapText = (text: string): string[] =>
  text.match(new RegExp(`.{1,${LINE_LENGTH}}(?:\\s|$)`, 'g')) ?? [''];

/**
 * Unescaped, a bracket or backslash could end or change the PDF string.
 */
const escapeText = (text: string): string => text.trim().replace(/[\\()]/g, '\\$&');
