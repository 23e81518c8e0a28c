import { StyleSheet, Text } from 'react-native';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { LiveRegion } from '@/platform/LiveRegion';
import type { ViewProps } from '@/screens/compete/hub/views';
import { colors } from '@/theme/colors';
import { radius } from '@/theme/tokens';

interface SquadNoticeProps extends Pick<ViewProps, 'onNavigate'> {
  /** 0 if the server didn't send it. */
  squadId: number;
  text: string;
  /** The code for inviting friends. */
  code?: string;
  /** Shown after the code. */
  textAfter?: string;
}

/** Says that the entry to a squad is paid, and leads to the squad. */
export function SquadNotice(props: SquadNoticeProps) {
  const { squadId, text, code, textAfter, onNavigate: go } = props;
  return (
    <LiveRegion role="status" style={styles.notice}>
      <Text selectable style={styles.text}>
        {text}
        {code && <Text style={styles.code}>{` ${code} `}</Text>}
        {textAfter}
      </Text>
      {squadId > 0 && (
        <TextLink title="Go to your squad →" onPress={() => go('squad-pool-invite', { squadId })} />
      )}
    </LiveRegion>
  );
}

const styles = StyleSheet.create({
  notice: {
    marginTop: 12,
    paddingTop: 12,
    paddingHorizontal: 12,
    borderRadius: radius.sm,
    backgroundColor: colors.greenBg,
  },
  code: { fontWeight: '800' },
  text: { marginBottom: 4, fontSize: 14, lineHeight: 20, color: colors.text1 },
});
