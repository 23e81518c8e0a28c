/*
 * Lists the agents as cards under a header with the tabs, two totals and the form for a new agent.
 * The data belongs to the parent: it comes in as reply, and pulling down, creating an agent or
 * dropping one all call the same onRefresh to fetch it again.
 */
import { type ReactNode, useState } from 'react';
import { View } from 'react-native';
import { Chip, EmptyState } from '@/member-frame/kit';
import { List } from '@/member-frame/kit/List';
import type { Pull } from '@/member-frame/kit/useAsync';
import { number, records, text } from '@/utils/json';
import type { Reply } from '@/utils/reply';
import { AgentCard } from './AgentCard';
import { AgentForm } from './AgentForm';
import { orZero, Stats, verdictColor } from './figures';

interface AgentsTabProps {
  reply: Reply | null | undefined;
  /** Shown at the top, and scrolls with the page. */
  tabs: ReactNode;
  refresh: Pull;
}

export function AgentsTab({ reply, tabs, refresh }: AgentsTabProps) {
  // Only hides or shows the form, which stays mounted with its text as long as there is a reply.
  const [isOpen, setOpen] = useState(false);
  const { onRefresh, ...state } = refresh;
  // The list gets loading and error switched off, so it shows the rows or the empty text and no
  // loading or error state of its own. The remaining fields of refresh pass through unchanged.
  const load = { ...state, loading: false, error: undefined };
  // The tabs are drawn even without a reply, so one can still move to another tab. The empty text
  // tells an empty list from a missing reply. The flagged count gets the favourable verdict unless
  // it is above 0, so 0 passes and 1 does not.
  return (
    <List
      load={{ ...load, refresh: onRefresh, reload: onRefresh }}
      rows={records(reply?.agents)}
      keyOf={({ id }, index) => text(id) || `at ${index}`}
      header={
        <>
          {tabs}
          {reply && (
            <>
              <Stats
                stats={[
                  ['Total Hosts', orZero(reply.total)],
                  [
                    'Flagged',
                    orZero(reply.flagged_count),
                    verdictColor(!(number(reply.flagged_count) > 0)),
                  ],
                ]}
              />
              <View style={{ alignItems: 'flex-start' }}>
                <Chip label="+ Create Agent" selected={isOpen} onPress={() => setOpen(!isOpen)} />
              </View>
              <AgentForm isOpen={isOpen} onClose={() => setOpen(false)} onChange={onRefresh} />
            </>
          )}
        </>
      }
      empty={<EmptyState title={reply ? 'No agents registered yet.' : 'No agent data available'} />}
    >
      {(agent) => <AgentCard agent={agent} onChange={onRefresh} />}
    </List>
  );
}
