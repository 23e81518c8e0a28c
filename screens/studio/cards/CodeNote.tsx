/*
 * Shows how a clip earns through the member's code, with a button that copies the invite link.
 * Until the code is known, the text has "..." in its place and the button is missing, so that no
 * link is made from an empty code.
 */
import { StyleSheet, type ViewStyle } from 'react-native';
import { inviteLink } from '@/member-frame/data/shareLinks';
import { Button } from '@/member-frame/kit';
import { useCopied } from '@/member-frame/kit/copy';
import { Notice } from '@/member-frame/kit/Notice';
import { burnsCode, POST_LINK_HINT } from '@/screens/studio/ownCode';
import { space } from '@/theme/tokens';

/** Tells members how to be paid for people who join because of a clip. */
export function CodeNote({ code }: { code: string }) {
  // Ends with a space because the hint follows directly; it is dropped if `burnsCode` is off.
  const burnedText = `🔑 Your code ${code || '...'} is burned into the video on export. `;
  return (
    <Notice text={`${burnsCode ? burnedText : ''}${POST_LINK_HINT}`}>
      <CopyLink code={code} style={styles.below} />
    </Notice>
  );
}

/** Hidden until the code is known. */
export function CopyLink({ code, style }: { code: string; style?: ViewStyle }) {
  // Must come before the early return, since React needs the same hooks on each render.
  const { copied, copy } = useCopied();
  if (!code) return null;
  return (
    <Button
      title={copied ? 'Copied' : 'Copy link'}
      variant={copied ? 'primary' : 'secondary'}
      onPress={() => void copy(inviteLink(code))}
      style={style}
    />
  );
}

const styles = StyleSheet.create({ below: { marginTop: space.sm } });
