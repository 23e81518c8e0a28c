import { useEffect, useState } from 'react';
import { videoEditor } from '../../modules/video-editor';
import { figures } from '../../services/figures';
import { readProfile } from '../../services/me';
import { filled, record, text } from '../../utils/json';
import { answered } from '../../utils/reply';
import { useStore } from '../../utils/store';

/** Without an editor nothing can put the code into a video. */
export const burnsCode = videoEditor !== null;

/** A code that somebody reads can't be entered anywhere: only an opened link counts. */
export const POST_LINK =
  'Post your link with the clip. Only people who join through it count for you.';

/** The header knows the code too, for when the profile can't be read or lacks it. */
async function readCode(): Promise<string> {
  const profile = await readProfile()
    .then((reply) => record(answered(reply)))
    .catch(() => record(undefined));
  return text(filled(profile.referral_code, profile.code)) || figures.get().referralCode;
}

/** The member's referral code; `asked` is for work that can't do without it. */
export function useOwnCode(): { code: string; asked: Promise<string> } {
  const [asked] = useState(readCode);
  const [code, setCode] = useState('');
  const known = useStore(figures, ({ referralCode }) => referralCode);
  useEffect(() => void asked.then(setCode), [asked]);
  return { code: code || known, asked };
}
