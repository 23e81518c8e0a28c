import { api } from '../../../api/backend';
import { pickScreenshot } from '../../../member-frame/cards/task/proofFiles';
import { useHandIn } from '../../../member-frame/cards/task/useHandIn';
import { type Proof, useWork } from '../../../member-frame/cards/task/useWork';
import { bvAlert } from '../../../services/alert';

export interface Submitting {
  link: string;
  setLink: (typed: string) => void;
  proof: Proof;
  busy: boolean;
  submit: () => void;
}

/** Hands in one more proof. It stays in the form until the server has taken it. */
export function useSubmitting(taskId: number, onTaken: () => void): Submitting {
  const work = useWork(pickScreenshot, 'That screenshot could not be uploaded.');
  const { link, setLink, proof } = work;
  const sending = useHandIn({
    taskId,
    work: { link: link.trim(), notes: '', file: proof.file?.url },
    send: (sent) => api.submitActivity(taskId, sent.link, sent.notes, sent.file),
    alert: 'Error',
    refusal: 'Failed',
    taken: work.forget,
    done: () => {
      bvAlert('Submitted!', 'Your proof has been submitted.');
      work.empty();
      onTaken();
    },
  });
  return {
    link,
    setLink,
    proof,
    busy: sending.busy,
    submit: () => {
      if (link.trim()) void sending.run();
      else bvAlert('Required', 'Paste your live post link.');
    },
  };
}
