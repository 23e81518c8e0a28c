/*
 * Shows a member's tickets as a filtered list, and swaps in the form for a new ticket or the page
 * of a single ticket without a change of route. One `view` value decides which of the three is
 * rendered, and both the form and the ticket page come back through `showList`. The form's hook is
 * called here, above that switch, so it stays mounted whichever view is open.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card } from '@/member-frame/kit';
import { List } from '@/member-frame/kit/List';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { useAsync } from '@/member-frame/kit/useAsync';
import { colors, mintType } from '@/theme/colors';
import type { ScreenProps } from '@/utils/routes';
import { NewTicket } from './tickets/NewTicket';
import { TicketPage } from './tickets/TicketPage';
import {
  categoryOf,
  listTickets,
  priorityColor,
  STATES,
  stateOf,
  type Ticket,
  toPrefill,
} from './tickets/tickets';
import { useNewTicket } from './tickets/useNewTicket';

/** Where members ask for help and read the replies. */
export default function SupportTickets({
  params,
  isRestored,
}: Pick<ScreenProps, 'params' | 'isRestored'>) {
  const load = useAsync(listTickets, [], { staysShown: true });
  // A restored screen ignores its route parameters. Otherwise it would open the prefilled form
  // again instead of the list.
  const prefill = isRestored ? undefined : toPrefill(params);
  // A `Ticket` as the value is the one that was pressed, so its page can start from the copy in
  // the list. The prefill counts only for the first render: later parameters don't switch the
  // view.
  const [view, setView] = useState<'list' | 'create' | Ticket>(prefill ? 'create' : 'list');
  const [filter, setFilter] = useState('all');
  const tickets = load.data ?? [];
  const showList = () => setView('list');
  // Goes back to the list only if the form is the open view, so that a ticket page isn't closed
  // under the member. The list is reloaded in both cases.
  const form = useNewTicket(prefill, () => {
    if (view === 'create') showList();
    load.reload();
  });

  // These early returns must stay below the hooks, which React needs to run in the same order on
  // each render.
  if (view === 'create') return <NewTicket form={form} onBack={showList} />;
  if (view !== 'list') return <TicketPage preview={view} onBack={showList} />;
  // Gives both the rows and the counts in the filter labels, so the two can't disagree.
  const ticketsIn = (state: string) =>
    state === 'all' ? tickets : tickets.filter((ticket) => ticket.state === state);
  // Leaves the count out until the tickets are loaded, because "All (0)" would read as an answer.
  // With three tickets loaded, the label is "All (3)".
  const labelOf = (state: string) => {
    const label = state === 'all' ? 'All' : stateOf(state).label;
    return load.data ? `${label} (${ticketsIn(state).length})` : label;
  };
  const openForm = () => setView('create');
  return (
    <MintPage
      title="Support"
      scroll={false}
      right={<Button title="+ New Ticket" accessibilityLabel="New Ticket" onPress={openForm} />}
    >
      <List
        load={load}
        rows={ticketsIn(filter)}
        keyOf={({ id }) => id}
        filters={{
          value: filter,
          options: ['all', ...Object.keys(STATES)].map((key) => ({
            key,
            label: labelOf(key),
          })),
          onChange: setFilter,
        }}
        empty={{
          emoji: '🎫',
          title: 'No tickets',
          hint: 'Report an issue to get help',
          action: <Button title="Create Ticket" onPress={openForm} />,
        }}
      >
        {(ticket) => <TicketCard ticket={ticket} onPress={() => setView(ticket)} />}
      </List>
    </MintPage>
  );
}

/**
 * The ticket holds only keys for its state and category. The lookups turn them into the labels,
 * colour and icon used here.
 */
function TicketCard({ ticket, onPress }: { ticket: Ticket; onPress: () => void }) {
  const { subject, description, created, priority } = ticket;
  const state = stateOf(ticket.state);
  const category = categoryOf(ticket.category);
  return (
    <Card
      onPress={onPress}
      accessibilityLabel={`${subject}, ${state.label}, ${category.label}, ${created}`}
    >
      <View style={styles.line}>
        <Text style={styles.icon}>{category.icon}</Text>
        <StatusPill tone={state.color} label={state.label} dot={false} />
        <View style={styles.gap} />
        <View style={[styles.dot, { backgroundColor: priorityColor(priority) }]} />
      </View>
      <Text style={styles.subject}>{subject}</Text>
      <Text numberOfLines={2} style={styles.text}>
        {description}
      </Text>
      <View style={[styles.line, styles.last]}>
        <Text style={[styles.small, styles.gap]}>{category.label}</Text>
        <Text style={styles.small}>{created}</Text>
      </View>
    </Card>
  );
}

/**
 * `gap` takes the free width of a line, which pushes the priority dot and the date to the right
 * edge.
 */
const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  icon: { fontSize: 18 },
  gap: { flex: 1 },
  dot: { width: 10, height: 10, borderRadius: 5 },
  subject: { ...mintType.name, marginTop: 8 },
  text: { ...mintType.body, marginTop: 2 },
  last: { marginTop: 8 },
  small: { fontSize: 12, color: colors.text3 },
});
