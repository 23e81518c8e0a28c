import { writeFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { showTexts } from '@/local-server/areas/webSite';
import { DAY } from '@/local-server/kernel/days';
import { serveFile } from '@/local-server/kernel/files';
import { HttpFailure } from '@/local-server/kernel/http';
import { dropPicture, kindOf } from '@/local-server/kernel/pictures';
import { type HttpRoutes, Refusal } from '@/local-server/kernel/routes';
import { digest, newToken, signatureOf } from '@/local-server/kernel/secrets';
import type { World } from '@/local-server/kernel/world';
import { text, type Wire } from '@/utils/json';
import type { CHECKS, Merchant, Paper, PaperName, Papers } from './state';

/** Photos and documents that staff check before they approve a shop. */

const PDF_START = '25504446';
const SAMPLE_PATH = '/papers/sample';

/** Saves a file that was sent as base64. */
export function keepPaper(world: World, { name, data }: Wire, maxMb: number): Paper {
  const content = Buffer.from(text(data), 'base64');
  if (content.length > maxMb * 1024 * 1024) {
    throw new Refusal('too_large', `Choose a file under ${maxMb} MB.`);
  }
  const start = content.toString('hex', 0, 4);
  const extension = start === PDF_START ? 'pdf' : kindOf(start)?.[1];
  if (!extension) {
    throw new Refusal('invalid_file', 'That file is not a photo or a PDF. Choose another one.');
  }
  const storedName = `${newToken()}.${extension}`;
  writeFileSync(join(world.folder, storedName), content, { mode: 0o600 });
  return { name: text(name).slice(0, 200) || 'document', path: `/papers/${storedName}` };
}

/** Stands for a document of a seeded shop, which never sent any files. */
export const samplePaper = (name: string): Paper => ({ name, path: SAMPLE_PATH });

const PAPERS: Record<PaperName, [check: (typeof CHECKS)[number], label: string]> = {
  address_doc: ['business', 'Proof of address'],
  id_front: ['owner', 'ID, front'],
  id_back: ['owner', 'ID, back'],
  selfie: ['owner', 'Photo of the owner'],
  registration_doc: ['registration', 'Registration'],
  permit_doc: ['registration', 'Business permit'],
  kra_doc: ['kra', 'KRA PIN certificate'],
};

/** Returns links to the documents, each with the check that it is for. */
export const papersReply = (world: World, { documents }: Merchant) =>
  Object.entries(PAPERS).flatMap(([key, [check, label]]) => {
    const paper = documents[key as PaperName];
    return paper ? { check, label, name: paper.name, url: linkTo(paper, world.now() + DAY) } : [];
  });

/**
 * Staff open papers in a browser that isn't signed in and remembers the address, so a link expires.
 * It doesn't contain the file's name, which is the secret that the link is signed with.
 */
const linkTo = ({ path }: Paper, until: number): string =>
  `/papers/${digest(path)}?until=${until}&signature=${signatureOf(String(until), path)}`;

export function dropPapers(world: World, papers: Papers): void {
  for (const { path } of Object.values(papers)) dropPicture(world, path);
}

const MIME_TYPES: Record<string, string> = {
  pdf: 'application/pdf',
  jpg: 'image/jpeg',
  png: 'image/png',
  gif: 'image/gif',
  webp: 'image/webp',
};

export const paperPages: HttpRoutes = {
  'GET /papers/:id': async ({ world, pathParams }, request, response) => {
    const { searchParams } = new URL(request.url ?? '/', 'http://papers');
    const until = Number(searchParams.get('until'));
    const paper = world.state.market.merchants
      .flatMap(({ documents }) => Object.values(documents))
      .find((one) => digest(one.path) === pathParams.id);
    if (!paper || searchParams.get('signature') !== signatureOf(String(until), paper.path)) {
      throw new HttpFailure(404, 'Not found');
    }
    if (until <= world.now()) {
      showTexts(response, ['This link has expired', 'Refresh the merchant’s page and try again.']);
    } else if (paper.path === SAMPLE_PATH) {
      showTexts(response, [
        'Sample paper',
        'This shop is part of the sample data and has no files.',
      ]);
    } else {
      const type = MIME_TYPES[paper.path.split('.').pop() ?? ''] ?? 'application/octet-stream';
      await serveFile(join(world.folder, basename(paper.path)), type, request, response);
    }
  },
};
