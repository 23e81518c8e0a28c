import { useFormDraft } from '@/member-frame/kit/forms/useFormDraft';
import { useAction } from '@/member-frame/kit/useAction';
import type { ProofFile } from './proofFiles';

export interface Proof {
  file: ProofFile | undefined;
  /** Don't submit the work during the upload, as the file would be missing. */
  isUploading: boolean;
  attach: () => Promise<void>;
  remove: () => void;
}

interface Work {
  link: string;
  words: string;
  file: ProofFile | undefined;
}

const EMPTY_WORK: Work = { link: '', words: '', file: undefined };

/**
 * Holds the work that a member is preparing, with one attached file, which has already been
 * uploaded. It is saved on the phone under the name `draftName`. Call `forget` when the server has
 * the work.
 */
export function useWork(draftName: string, pick: () => Promise<ProofFile | null>, failure: string) {
  const [work, change, forget, empty] = useFormDraft(draftName, () => EMPTY_WORK, 'sent');
  const picking = useAction(
    async () => {
      const file = await pick();
      if (file) change({ file });
    },
    { alert: 'Upload failed', failure },
  );
  const proof: Proof = {
    file: work.file,
    isUploading: picking.busy,
    attach: picking.run,
    remove: () => change({ file: undefined }),
  };
  return {
    link: work.link,
    setLink: (link: string) => change({ link }),
    notes: work.words,
    setNotes: (notes: string) => change({ words: notes }),
    proof,
    forget,
    empty,
  };
}
