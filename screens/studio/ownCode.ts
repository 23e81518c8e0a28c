import { useEffect, useState } from 'react';
import { videoEditor } from '@/modules/video-editor';
import { figures } from '@/services/headerFigures';
import { readProfile } from '@/services/me';
import { firstFilled, text, type Wire } from '@/utils/json';
import { requireReply } from '@/utils/reply';
import { useStore } from '@/utils/store';

/** Only the native video editor can put the code into a video. */
export const burnsCode = videoEditor !== null;

/** The app has no field for a code, so only people who open the link are counted. */
export const POST_LINK_HINT =
  'Post your link with the clip. Only people who join through it count for you.';

/** Returns the code from the header if the profile can't be loaded or has none. */
async function readCode(): Promise<string> {
  const profile = await readProfile()
    .then(requireReply)
    .catch((): Wire => ({}));
  return text(firstFilled(profile.referral_code, profile.code)) || figures.get().referralCode;
}

/**
 * Returns the member's referral code. Wait for `codeReply` if something can't be done without
 * it.
 */
export function useOwnCode(): { code: string; codeReply: Promise<string> } {
  const [codeReply] = useState(readCode);
  const [code, setCode] = useState('');
  const headerCode = useStore(figures, ({ referralCode }) => referralCode);
  useEffect(() => void codeReply.then(setCode), [codeReply]);
  return { code: code || headerCode, codeReply };
}
