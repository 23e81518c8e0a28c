import { earnApi } from '../../member-frame/data/earn';
import { useFormDraft } from '../../member-frame/kit/forms/useFormDraft';
import { type PickedFile, pickImage } from '../../member-frame/kit/media';
import { useAction } from '../../member-frame/kit/useAction';
import { bvAlert } from '../../services/alert';
import { kes } from '../../utils/currency';

interface Proof {
  link: string;
  /** Shows what the member did with the post. */
  screenshot: PickedFile | undefined;
}

const EMPTY: Proof = { link: '', screenshot: undefined };

/** A claim for a post. It is kept until the server has it, even if the member leaves the page. */
export function useProof(perPostKes: number, onSent: () => void) {
  const [proof, change, , empty] = useFormDraft('proof', () => EMPTY);
  const link = proof.link.trim();

  const sending = useAction(earnApi.submitEngagement, {
    alert: 'Not sent',
    draft: { args: [link, proof.screenshot?.data], forget: empty },
    once: {
      name: 'engagement',
      describe: (postUrl) => [`your post (${postUrl})`, 'sent for review'],
      async check(postUrl) {
        const { claims } = await earnApi.get();
        const isWaiting = claims.some(
          (one) => one.postUrl === postUrl && one.state === 'submitted',
        );
        return isWaiting ? {} : undefined;
      },
    },
    onDone() {
      onSent();
      const message = `We will check it and pay ${kes(perPostKes)} if it is approved.`;
      bvAlert('Sent for review', message);
    },
  });
  const picking = useAction(
    async () => {
      const screenshot = await pickImage();
      if (screenshot) change({ screenshot });
    },
    { alert: 'Not added' },
  );

  function submit() {
    const { screenshot } = proof;
    if (!link || !screenshot) {
      return bvAlert('Almost there', 'Paste the post link and add a screenshot.');
    }
    void sending.run(link, screenshot.data);
  }
  return { ...proof, change, pickScreenshot: () => void picking.run(), submit, busy: sending.busy };
}
