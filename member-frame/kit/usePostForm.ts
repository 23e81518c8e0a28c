import { bvAlert } from '../../services/alert';
import { sameContent } from '../../utils/same';
import { useAction } from './useAction';
import { usePostOnce } from './usePostOnce';

interface PostForm<Draft> {
  /** Names it for the member: "task". */
  what: string;
  /** Names it for the member's store, where that is another word. */
  kind?: string;
  send: (draft: Draft) => Promise<unknown>;
  /** All that the member may have posted. */
  list: () => Promise<readonly { id: number; name: string }[]>;
  /** The title and words of a success. */
  told: readonly [title: string, words: string];
  failure: string;
  /** Empties the form, so that whoever stays doesn't post it a second time. */
  clear: () => void;
  /** Leads on once the member has read of the success. */
  onDone: () => void;
}

/** Posts a form once, also when its answer is lost, and tells how that ended. */
export function usePostForm<Draft extends { name: string }>(form: PostForm<Draft>) {
  const { what, kind = what, send, list, told, failure, clear, onDone } = form;
  const post = usePostOnce(kind, send, list, what);
  return useAction(
    async (draft: Draft) => {
      const made = await post(draft);
      // After a lost answer the one before may be the one that was posted.
      const isThis = sameContent(made, draft);
      if (isThis) clear();
      return { made, isThis };
    },
    {
      alert: 'Error',
      failure,
      done: ({ made, isThis }) => {
        const [title, words] = told;
        if (isThis) bvAlert(title, words, [{ text: 'OK', onPress: onDone }]);
        else {
          bvAlert(
            title,
            `"${made.name}" has been posted. The ${what} on this page has not been posted yet.`,
          );
        }
      },
    },
  );
}
