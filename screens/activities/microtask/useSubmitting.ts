import { api } from '../../../api/backend';
import { BAD_LINK } from '../../../member-frame/cards/task/badLink';
import { pickScreenshot } from '../../../member-frame/cards/task/proofFiles';
import { type Proof, useWork } from '../../../member-frame/cards/task/useWork';
import { notTaken } from '../../../member-frame/data/tasks/activities';
import { useAction } from '../../../member-frame/kit/useAction';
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
  const sending = useAction(
    async () => {
      const reply = await api.submitActivity(taskId, link.trim(), '', proof.file?.url);
      const refused = notTaken(reply);
      if (refused) throw new Error(refused.error || (refused.isDraft ? BAD_LINK : 'Failed'));
      work.forget();
    },
    {
      alert: 'Error',
      done: () => {
        bvAlert('Submitted!', 'Your proof has been submitted.');
        work.empty();
        onTaken();
      },
    },
  );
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
