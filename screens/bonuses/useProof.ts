/*
 * Runs the form with which a member claims payment for a post: a link and a screenshot go in, and
 * earnApi sends them. The screenshot comes from a separate picking action, which writes into the
 * same form.
 */
import { earnApi } from '@/member-frame/data/earn';
import { useForm } from '@/member-frame/kit/forms/useForm';
import { type PickedFile, pickImage } from '@/member-frame/kit/media';
import { useAction } from '@/member-frame/kit/useAction';
import { bvAlert } from '@/services/alert';
import { kes } from '@/utils/currency';

interface Proof {
  link: string;
  /** Shows what the member did with the post. */
  screenshot: PickedFile | undefined;
}

const EMPTY: Proof = { link: '', screenshot: undefined };

/** A claim for a post. It is kept until the server has it, even if the member leaves the page. */
export function useProof(perPostKes: number, onSent: () => void) {
  const form = useForm({
    name: 'proof',
    whenSent: 'empty',
    initial: EMPTY,
    // Gives false when both fields are filled, otherwise the title and message to show.
    check: ({ link, screenshot }) =>
      !(link && screenshot) && ['Almost there', 'Paste the post link and add a screenshot.'],
    send: ({ link, screenshot }) => earnApi.submitEngagement(link, screenshot?.data),
    alert: 'Not sent',
    once: {
      name: 'engagement proof',
      describe: ({ link }) => [`your post (${link})`, 'sent for review'],
      // Looks for this link among the claims the server already has. Only one still in review
      // counts, so an approved claim for the same link gives undefined.
      async check({ link }) {
        const { claims } = await earnApi.get();
        const isWaiting = claims.some((one) => one.postUrl === link && one.state === 'submitted');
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
      // Picking nothing leaves an earlier screenshot in place.
      if (screenshot) form.change({ screenshot });
    },
    { alert: 'Not added' },
  );
  return { form, pickScreenshot: () => void picking.run() };
}
