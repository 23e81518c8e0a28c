import { useState } from 'react';
import { useAction } from '../../kit/useAction';
import type { ProofFile } from './proofFiles';

export interface Proof {
  file: ProofFile | undefined;
  /** Nothing is handed in meanwhile: the file would stay behind. */
  uploading: boolean;
  attach: () => Promise<void>;
  remove: () => void;
}

/** One attached file, which is on the server as soon as it shows. */
export function useProof(pick: () => Promise<ProofFile | null>, failure: string): Proof {
  const [file, setFile] = useState<ProofFile>();
  const picking = useAction(
    async () => {
      const picked = await pick();
      if (picked) setFile(picked);
    },
    { alert: 'Upload failed', failure },
  );
  return {
    file,
    uploading: picking.busy,
    attach: picking.run,
    remove: () => setFile(undefined),
  };
}
