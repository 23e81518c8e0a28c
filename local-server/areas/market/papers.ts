/*
 * Stores the files a shop sends as proof, lists them beside the checks they serve, and hands them
 * out again. `keepPaper` writes a file to the world's folder and returns a record with its path;
 * once that record is among a merchant's documents, the page route serves the file. The route
 * looks names up in those documents, so a file that no merchant refers to isn't served.
 */
import { writeFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { text, type Wire } from '../../../utils/json';
import { serveFile } from '../../kernel/files';
import { HttpFailure } from '../../kernel/http';
import { dropPicture, kindOf } from '../../kernel/pictures';
import { type HttpRoutes, Refusal } from '../../kernel/routes';
import { newToken } from '../../kernel/secrets';
import type { World } from '../../kernel/world';
import { showTexts } from '../webSite';
import type { CHECKS, Merchant, Paper, PaperName, Papers } from './state';

/** The photos and documents by which staff check a shop. */

const PDF = '25504446';

/** Takes in a file that was sent as base64. */
export function keepPaper(world: World, { name, data }: Wire, mostMb: number): Paper {
  const content = Buffer.from(text(data), 'base64');
  // Measured after decoding, since base64 is about a third longer. A file of exactly the limit
  // passes.
  if (content.length > mostMb * 1024 * 1024) {
    throw new Refusal('too_large', `Choose a file under ${mostMb} MB.`);
  }
  // The type comes from the first bytes, not from the name that was sent.
  const start = content.toString('hex', 0, 4);
  const ending = start === PDF ? 'pdf' : kindOf(start)?.[1];
  if (!ending) {
    throw new Refusal('invalid_file', 'That file is no photo or PDF. Choose another one.');
  }
  // The sent name is kept only for display, so it can't choose a path or overwrite another file.
  const stored = `${newToken()}.${ending}`;
  writeFileSync(join(world.folder, stored), content, { mode: 0o600 });
  return { name: text(name).slice(0, 200) || 'document', path: `/papers/${stored}` };
}

/** The shops that are there from the start never sent any. */
export const samplePaper = (name: string): Paper => ({ name, path: '/papers/sample' });

/**
 * The order here is the order of the reply.
 */
const SHOWN: Record<PaperName, [check: (typeof CHECKS)[number], label: string]> = {
  address_doc: ['business', 'Proof of address'],
  id_front: ['owner', 'ID, front'],
  id_back: ['owner', 'ID, back'],
  selfie: ['owner', 'Photo of the owner'],
  registration_doc: ['registration', 'Registration'],
  permit_doc: ['registration', 'Business permit'],
  kra_doc: ['kra', 'KRA PIN certificate'],
};

/** Each beside the check that it is for. */
export const papersReply = ({ documents }: Merchant) =>
  Object.entries(SHOWN).flatMap(([key, [check, label]]) => {
    const paper = documents[key as PaperName];
    return paper ? { check, label, name: paper.name, url: paper.path } : [];
  });

/**
 * Removes the files only; the records in `papers` stay for the caller to clear.
 */
export function dropPapers(world: World, papers: Papers): void {
  for (const { path } of Object.values(papers)) dropPicture(world, path);
}

/**
 * Needs an entry for each ending that `keepPaper` can store, or the file gets a 404.
 */
const TYPES: Record<string, string> = {
  pdf: 'application/pdf',
  jpg: 'image/jpeg',
  png: 'image/png',
  gif: 'image/gif',
  webp: 'image/webp',
};

export const paperPages: HttpRoutes = {
  'GET /papers/sample': (_call, _request, response) =>
    showTexts(response, ['Sample paper', 'This shop was there from the start and sent no files.']),

  // Opened in a browser that knows no member of staff: the name is as good as a key.
  'GET /papers/:name': async ({ world, path }, request, response) => {
    // Drops any folders from the name, keeping the lookup inside the world's folder.
    const name = basename(path.name ?? '');
    const type = TYPES[name.split('.').pop() ?? ''];
    const isKnown = world.state.market.merchants.some(({ documents }) =>
      Object.values(documents).some((paper) => basename(paper.path) === name),
    );
    if (!type || !isKnown) throw new HttpFailure(404, 'Not found');
    await serveFile(join(world.folder, name), type, request, response);
  },
};
