import { callWithFiles } from '@/api/files';
import { withoutLocation } from '@/member-frame/kit/media';
import { dropCopy } from '@/platform/fileCopy';
import { pickFile, pickPhoto } from '@/platform/pickers';
import { bvAlert } from '@/services/alert';
import { FileContent } from '@/utils/callBody';
import { number, record, text } from '@/utils/json';

const PROOF_MAX_BYTES = 20 * 1024 * 1024;

const PROOF_EXTENSIONS = ['pdf', 'docx', 'xlsx', 'csv', 'zip', 'doc', 'xls', 'png', 'jpg', 'jpeg'];

/** A proof of work that was uploaded to the server. */
export interface ProofFile {
  url: string;
  filename: string;
  bytes: number;
}

/**
 * Uploads a photo as proof. Returns `null` if the member cancels, or after an alert if the photo
 * can't be used.
 */
export async function pickScreenshot(): Promise<ProofFile | null> {
  const photo = await pickPhoto();
  if (!photo) return null;
  if (!photo.base64) {
    return refuse('Could not read that image', 'Please try a different photo.');
  }
  if (Math.floor((photo.base64.length * 3) / 4) > PROOF_MAX_BYTES) {
    return refuse('That image is too large', 'Screenshots must be under 20MB.');
  }
  const name = photo.fileName ?? '';
  return upload(photo.base64, isAccepted(name) ? name : 'screenshot.jpg');
}

/** Uploads a file of an accepted type as proof. Returns `null` in the same cases. */
export async function pickDocument(): Promise<ProofFile | null> {
  const document = await pickFile(['*/*']);
  if (!document) return null;
  try {
    const name = document.name || 'proof';
    if (!isAccepted(name)) {
      const kinds = PROOF_EXTENSIONS.join(', ').toUpperCase();
      return refuse('That file type is not accepted', `Please attach one of: ${kinds}.`);
    }
    // Checked before the file is read, so that a large one doesn't fill the memory.
    if ((document.size ?? 0) > PROOF_MAX_BYTES) {
      return refuse('That file is too large', 'Files must be under 20MB.');
    }
    const { uri, fileName } = await withoutLocation(document.file());
    return await upload(new FileContent(uri), fileName).finally(() => dropCopy(uri));
  } finally {
    document.discard();
  }
}

function refuse(title: string, message: string): null {
  bvAlert(title, message);
  return null;
}

function isAccepted(name: string): boolean {
  const dot = name.lastIndexOf('.');
  return dot >= 0 && PROOF_EXTENSIONS.includes(name.slice(dot + 1).toLowerCase());
}

async function upload(file: string | FileContent, filename: string): Promise<ProofFile> {
  // The request can be repeated: an uploaded file has no effect until work is submitted with it.
  const response = callWithFiles(
    'proof',
    '/api/tasks/proof/upload',
    { file, filename },
    { isRepeatable: true },
  );
  const reply = record(await response);
  if (!reply.success) throw new Error(text(reply.error) || 'That file could not be uploaded.');
  return { url: text(reply.url), filename: text(reply.filename), bytes: number(reply.bytes) };
}
