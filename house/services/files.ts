import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { Document, Refusal, type Service } from '../wire/answers';
import { kinds, pathTo } from '../world/objects';
import { drawNotice, drawPicture, drawRoom } from '../world/pictures';

/** Files from outside, on the app's own address: opened by themselves, none may run as the app. */
const harmless = { 'Content-Security-Policy': "script-src 'none'" };

const picture = (drawing: string | undefined) => {
  if (!drawing) throw new Refusal(404, 'picture.not.found');
  return new Document('image/svg+xml', drawing, { 'Cache-Control': 'max-age=86400', ...harmless });
};

const notices: Record<string, string> = {
  'mature.jpg': '18+',
  'icon-img-mature-fr.png': 'Réservé aux adultes',
  'icon-img-mature-en.png': 'For adults only',
};

/** A category's picture shows one of its objects, or of those above it; its name begins with the category's id. */
function drawCategory(name: string): string | undefined {
  const id = Number.parseInt(name, 10);
  const [kind = kinds[id % kinds.length]] = pathTo(id)
    .reverse()
    .flatMap((near) => kinds.find(({ categories }) => categories.includes(near)) ?? []);
  return kind && drawPicture(`${kind.subject}/400x300/category-${id}.svg`, 'phare');
}

/** One page that says what it stands for. */
function pdf(title: string): Document {
  const text = (size: number, y: number, words: string) =>
    `BT /F1 ${size} Tf 60 ${y} Td (${words.replace(/[\\()]/g, '\\$&').replace(/[^ -~]/g, '?')}) Tj ET\n`;
  const lines = Array.from({ length: 18 }, (_, index) =>
    text(11, 690 - index * 24, `${index + 1}. The house wrote this line for the trial of its app.`),
  );
  const content = text(20, 750, title) + lines.join('');
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    '<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents 4 0 R /Resources << /Font << /F1 5 0 R >> >> >>',
    `<< /Length ${content.length} >>\nstream\n${content}endstream`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>',
  ];
  let file = '%PDF-1.4\n';
  const offsets = objects.map((object, index) => {
    const offset = file.length;
    file += `${index + 1} 0 obj\n${object}\nendobj\n`;
    return `${String(offset).padStart(10, '0')} 00000 n \n`;
  });
  const start = file.length;
  file += `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${offsets.join('')}trailer\n<< /Size ${objects.length + 1} /Root 1 0 R >>\nstartxref\n${start}\n%%EOF\n`;
  return new Document('application/pdf', file, harmless);
}

const webPage = (title: string) => () =>
  new Document(
    'text/html; charset=utf-8',
    `<!doctype html><meta name="viewport" content="width=device-width"><title>${title}</title><h1>${title}</h1><p>The house's web site would say it here.</p>`,
  );

/** Pictures, documents and the few pages of the web site that the app opens; each made when it is asked for. */
export const files: Service = {
  'GET /d/image/{source}': ({ query }) => {
    const path = query.get('path') ?? '';
    const notice = notices[path];
    return picture(notice ? drawNotice(notice) : drawPicture(path, query.get('size') ?? 'phare'));
  },
  'GET /assets': ({ query }) =>
    picture(drawCategory((query.get('name') ?? '').replace('img_categories/', ''))),
  'GET /image/rooms/{room}': ({ text }) => picture(drawRoom(text('room'))),
  'GET /d/catalogue': ({ query }) => pdf(query.get('path')?.split('/').pop() ?? ''),
  'GET /assets/pdf/{name}': ({ text }) => pdf(text('name')),
  'GET /FAQ_app_v0.pdf': () => pdf('Questions and answers'),
  'GET /live/{stream}.webm': async ({ request }) => {
    const clip = await readFile(join(import.meta.dirname, 'clip.webm'));
    // WebKit asks for videos piece by piece, and plays none that comes in another way.
    const range = /^bytes=(\d+)-(\d*)$/.exec(request.headers.range ?? '');
    if (!range) return new Document('video/webm', clip);
    const start = Number(range[1]);
    const piece = clip.subarray(start, range[2] ? Number(range[2]) + 1 : undefined);
    const place = `bytes ${start}-${start + piece.length - 1}/${clip.length}`;
    return new Document('video/webm', piece, { 'Content-Range': place }, 206);
  },
  'GET /privacy-policy': webPage('Privacy policy'),
  'GET /cgu': webPage('Terms of service'),
};
