import { useTyped } from '../../kit/forms/useTyped';
import { useAction } from '../../kit/useAction';
import type { ProofFile } from './proofFiles';

export interface Proof {
  file: ProofFile | undefined;
  /** Nothing is handed in meanwhile: the file would stay behind. */
  uploading: boolean;
  attach: () => Promise<void>;
  remove: () => void;
}

interface Work {
  link: string;
  words: string;
  file: ProofFile | undefined;
}

const NOTHING: Work = { link: '', words: '', file: undefined };

/**
 * The work that a member is about to hand in, with one attached file, which is on the server as soon
 * as it shows. It stays on the phone under its name until it is taken: `forget` it then.
 */
export function useWork(as: string, pick: () => Promise<ProofFile | null>, failure: string) {
  const [work, change, forget, empty] = useTyped(as, () => NOTHING, 'sent');
  const picking = useAction(
    async () => {
      const file = await pick();
      if (file) change({ file });
    },
    { alert: 'Upload failed', failure },
  );
  const proof: Proof = {
    file: work.file,
    uploading: picking.busy,
    attach: picking.run,
    remove: () => change({ file: undefined }),
  };
  return {
    link: work.link,
    setLink: (link: string) => change({ link }),
    words: work.words,
    setWords: (words: string) => change({ words }),
    proof,
    forget,
    empty,
  };
}
