/*
 * Shows one agent with contact line, figures, any flag, and a button to drop the agent. The button
 * asks for confirmation, then runs the drop through useAction, and onChange tells the parent to
 * load the agents again. The card keeps no copy of the status, so it shows the drop only once the
 * parent passes the new record.
 */
import { StyleSheet, Text } from 'react-native';
import { api } from '@/api/backend';
import type { Id } from '@/api/methods/route';
import { Button, Card, Row } from '@/member-frame/kit';
import { NOTHING_DONE } from '@/member-frame/kit/once';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { useAction } from '@/member-frame/kit/useAction';
import { Facts } from '@/screens/staff/tools/Facts';
import { bvAlert } from '@/services/alert';
import { colors, mintType } from '@/theme/colors';
import { records, text, type Wire } from '@/utils/json';
import { lookUp } from '@/utils/lookUp';
import { requireReply } from '@/utils/reply';
import { NONE, orZero } from './figures';
import { requireChange } from './requireChange';

/**
 * A status that is not listed gets the 'warn' tone in the card.
 */
const TONES: Readonly<Record<string, 'good' | 'bad' | undefined>> = {
  active: 'good',
  dropped: 'bad',
};

export function AgentCard({ agent, onChange }: { agent: Wire; onChange: () => void }) {
  const name = text(agent.name);
  const status = text(agent.status);
  const failure = 'Failed to drop agent';
  // The action name includes the agent's id, so that drops of different agents are not taken for
  // the same action. The failure text is shared by requireChange and useAction, so both report the
  // same words.
  const dropping = useAction((id: Id) => requireChange(api.adminDropAgent(id), failure), {
    failure,
    alert: 'Error',
    once: {
      name: `dropping agent ${text(agent.id)}`,
      describe: () => [`agent ${name}`, 'dropped'],
      // Finds out from a fresh list whether the drop took effect. An agent who is still 'active'
      // means that nothing was done; any other status counts as success, and so does an agent who
      // is no longer in the list.
      async check(id) {
        const { agents } = requireReply(await api.getAdminAgents());
        // Strict comparison without conversion: an id of 7 would not match '7'. The id given to
        // run must therefore be the raw one from the record, not its text.
        const latest = records(agents).find((one) => one.id === id);
        return latest?.status === 'active' ? NOTHING_DONE : { success: true };
      },
    },
    onDone: onChange,
  });
  // Nothing is sent until Drop is chosen in the alert.
  const askToDrop = () =>
    bvAlert('Drop Agent', `Drop ${name}? They will no longer earn commissions.`, [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Drop', style: 'destructive', onPress: () => void dropping.run(agent.id as Id) },
    ]);
  // The drop button depends on the exact status 'active', so an agent with an unknown status can
  // be seen but not dropped. The flag box likewise needs a real true, not just a truthy value.
  return (
    <Card>
      <Row style={styles.head}>
        <Text style={styles.name}>{name}</Text>
        <StatusPill
          tone={lookUp(TONES, status) ?? 'warn'}
          label={status.toUpperCase()}
          dot={false}
        />
      </Row>
      <Text style={styles.line}>
        {`Code: ${text(agent.code)} | Phone: ${text(agent.phone) || NONE}`}
      </Text>
      <Facts
        facts={[
          ['Referrals', orZero(agent.referrals)],
          ['Signups', orZero(agent.signups)],
          ['Paid', orZero(agent.paid)],
          ['Earned', orZero(agent.total_earned), colors.greenVal],
        ]}
      />
      {agent.flagged === true && (
        <Card tone="bad">
          <Text style={styles.flag}>{`FLAGGED: ${text(agent.flag_reason)}`}</Text>
        </Card>
      )}
      {status === 'active' && (
        <Button
          title="Drop Agent"
          variant="danger"
          busy={dropping.busy}
          accessibilityLabel={`Drop Agent ${name}`}
          onPress={askToDrop}
        />
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  head: { gap: 8, justifyContent: 'space-between' },
  name: { flex: 1, fontSize: 16, fontWeight: '800', color: colors.text1 },
  line: { ...mintType.small, marginTop: 4, marginBottom: 12 },
  flag: { fontSize: 14, lineHeight: 20, fontWeight: '700', color: colors.red },
});
