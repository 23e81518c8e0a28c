import { api } from '@/api/backend';
import { pickScreenshot } from '@/member-frame/cards/task/proofFiles';
import { useSubmitWork, workOnce } from '@/member-frame/cards/task/useSubmitWork';
import { type Proof, useWork } from '@/member-frame/cards/task/useWork';
import { notesOf, type Work } from '@/member-frame/data/tasks/activities';
import { useAction } from '@/member-frame/kit/useAction';
import { bvAlert } from '@/services/alert';
import { requireSuccess } from '@/utils/reply';

export interface Submitting {
  link: string;
  setLink: (typed: string) => void;
  proof: Proof;
  busy: boolean;
  submit: () => void;
  /**
   * Submits a returned proof again, with the new picture. It keeps its link: with another one, it
   * would be new work, and the returned proof would never be paid.
   */
  resend: (link: string) => void;
}

/** Submits proofs. The form keeps each one until the server has accepted it. */
export function useSubmitting(taskId: number, onSubmitted: () => void): Submitting {
  const failure = 'That screenshot could not be uploaded.';
  const work = useWork(`microtask ${taskId}`, pickScreenshot, failure);
  const { link, setLink, proof } = work;
  const sending = useSubmitWork({
    taskId,
    work: { link: link.trim(), notes: '', file: proof.file?.url },
    send: (sentWork) => api.submitActivity(taskId, sentWork.link, sentWork.notes, sentWork.file),
    alert: 'Error',
    refusal: 'Failed',
    forgetDraft: work.forget,
    onDone: () => {
      work.empty();
      confirmSubmission();
    },
  });
  const confirmSubmission = () => {
    bvAlert('Submitted!', 'Your proof has been submitted.');
    onSubmitted();
  };
  const resending = useAction(
    async (sentWork: Work) => {
      requireSuccess(
        await api.submitActivity(taskId, sentWork.link, notesOf(sentWork), sentWork.file),
      );
      return { submittedWork: sentWork };
    },
    {
      alert: 'Error',
      failure: 'Failed',
      once: workOnce(taskId),
      // Only removes the picture. The link in the form is for the next proof.
      draft: {
        args: [],
        forget: ({ submittedWork }) => {
          if (submittedWork.file === proof.file?.url) proof.remove();
        },
      },
      onDone: confirmSubmission,
    },
  );
  return {
    link,
    setLink,
    proof,
    busy: sending.busy || resending.busy,
    resend: (oldLink) => void resending.run({ link: oldLink, notes: '', file: proof.file?.url }),
    submit: () => {
      if (link.trim()) void sending.run();
      else bvAlert('Required', 'Paste your live post link.');
    },
  };
}
