import { Text, View } from 'react-native';
import { bvAlert } from '../../services/alert';
import { radius, space } from '../../theme/tokens';
import { Button } from './Button';
import { useCopied } from './copy';
import { openOutside } from './openOutside';
import { painted, usePalette } from './palette';
import { bvShare, type ShareRequest } from './share';

/** Asks whether to share in a chat of the app or with whatever else the phone has. */
export function shareMenu(title: string, toChat: () => void, request: ShareRequest): void {
  bvAlert(title, undefined, [
    { text: 'Send in a Brivano chat', onPress: toChat },
    { text: 'Share another way', onPress: () => bvShare(request).catch(() => undefined) },
    { text: 'Cancel', style: 'cancel' },
  ]);
}

/** Tells whether the phone has WhatsApp to write the message in. */
export const shareOnWhatsApp = (message: string): Promise<boolean> =>
  openOutside(`whatsapp://send?text=${encodeURIComponent(message)}`);

interface ShareLinkProps {
  link: string;
  /** What the button says, before and after. */
  copy?: string;
  copied?: string;
  /** For how long it says so, in milliseconds. */
  ms?: number;
}

/** A link on one line with a button that copies it. */
export function ShareLink({ link, copy = 'Copy link', copied = 'Copied', ms }: ShareLinkProps) {
  const styles = stylesFor(usePalette());
  const clip = useCopied(ms);
  return (
    <View style={styles.box}>
      <Text numberOfLines={1} style={styles.link}>
        {link}
      </Text>
      <Button
        title={clip.copied ? copied : copy}
        icon={clip.copied ? 'checkmark' : 'copy-outline'}
        variant="secondary"
        onPress={() => void clip.copy(link)}
      />
    </View>
  );
}

const stylesFor = painted((p) => ({
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    padding: space.xs,
    paddingLeft: space.md,
    borderWidth: 1,
    borderColor: p.edge,
    borderRadius: radius.md,
    backgroundColor: p.card,
  },
  link: { flex: 1, minWidth: 0, fontSize: 14, color: p.soft },
}));
