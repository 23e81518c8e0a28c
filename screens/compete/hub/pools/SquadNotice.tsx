import { StyleSheet, Text } from 'react-native';
import { TextLink } from '../../../../member-frame/kit/forms/TextLink';
import { Live } from '../../../../platform/Live';
import { colors } from '../../../../theme/colors';
import { radius } from '../../../../theme/tokens';
import type { ViewProps } from '../views';

interface SquadNoticeProps extends Pick<ViewProps, 'onNavigate'> {
  /** 0 when the server didn't tell it. */
  squadId: number;
  text: string;
  /** Invites others. */
  code?: string;
  /** Stands after the code. */
  more?: string;
}

/** Tells that a place in a squad is paid, and leads to where its round begins. */
export function SquadNotice(props: SquadNoticeProps) {
  const { squadId, text, code, more, onNavigate: go } = props;
  return (
    <Live role="status" style={styles.notice}>
      <Text selectable style={styles.text}>
        {text}
        {code && <Text style={styles.code}>{` ${code} `}</Text>}
        {more}
      </Text>
      {squadId > 0 && (
        <TextLink title="Go to your squad →" onPress={() => go('squad-pool-invite', { squadId })} />
      )}
    </Live>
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
