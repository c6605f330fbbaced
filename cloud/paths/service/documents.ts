import { type Handlers, Plain } from '../../routing.ts';

/** Only the last page holds the word that the viewer searches for. */
const PAGES = [
  ['Living with your air conditioner', 'Cool to 26 degrees in summer.', 'Heat to 20 degrees in winter.'],
  ['Care', 'Clean the filter when the app reminds you.', 'Keep the outdoor unit free of leaves.'],
  ['About this document', 'This PDF is a sample for the viewer.', 'It has three pages.'],
];

/** An A5 page: a teal band with the title, the lines below it, the page's number at the foot. */
function drawPage([title, ...lines]: string[], index: number): string {
  const write = (text: string, size: number, y: number) => `BT /F1 ${size} Tf 40 ${y} Td (${text}) Tj ET`;
  return [
    '0.88 0.97 0.96 rg 0 475 420 120 re f 0.11 0.17 0.18 rg',
    write(title, 22, 505),
    ...lines.map((line, row) => write(line, 15, 425 - 28 * row)),
    write(String(index + 1), 11, 36),
  ].join('\n');
}

/** All in ASCII, so that a character is a byte. */
function sampleDocument(): string {
  const pageId = (index: number) => 4 + 2 * index;
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    `<< /Type /Pages /Count ${PAGES.length} /Kids [${PAGES.map((_, index) => `${pageId(index)} 0 R`).join(' ')}] >>`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>',
    ...PAGES.map(drawPage).flatMap((drawing, index) => [
      `<< /Type /Page /Parent 2 0 R /MediaBox [0 0 420 595] /Resources << /Font << /F1 3 0 R >> >> /Contents ${pageId(index) + 1} 0 R >>`,
      `<< /Length ${drawing.length} >>\nstream\n${drawing}\nendstream`,
    ]),
  ];
  let body = '%PDF-1.4\n';
  let table = `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n`;
  for (const [index, object] of objects.entries()) {
    table += `${String(body.length).padStart(10, '0')} 00000 n \n`;
    body += `${index + 1} 0 obj\n${object}\nendobj\n`;
  }
  return `${body}${table}trailer\n<< /Size ${objects.length + 1} /Root 1 0 R >>\nstartxref\n${body.length}\n%%EOF\n`;
}

export const documentPaths: Handlers = {
  'GET /documents/sample.pdf': () => new Plain(sampleDocument(), 'application/pdf'),
};
