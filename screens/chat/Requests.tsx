/*
 * Lists open message requests under filter tabs and sends the member's answer to each. An answered
 * request isn't removed from the loaded data: its id goes into `answeredIds`, and the rows and the
 * tab counts are both derived from what is left. A tap on a card passes the `isBlindTap` check,
 * then `run` sends the answer, and an answer that carries a conversation id opens that thread. A
 * failed answer reloads the list instead.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { declineRequest, type MessageRequest } from '@/api/chat';
import type { Id } from '@/api/methods/route';
import { type CommunityMe, getMe } from '@/member-frame/data/ownProfile';
import { Screen } from '@/member-frame/kit';
import { List } from '@/member-frame/kit/List';
import { Strip } from '@/member-frame/kit/Strip';
import { TabChip } from '@/member-frame/kit/TabChip';
import { useAction } from '@/member-frame/kit/useAction';
import { useAsync } from '@/member-frame/kit/useAsync';
import { Icon, type IconName } from '@/platform/Icon';
import { isBlindTap, useRowMoves } from '@/platform/tapRule';
import { c, radius } from '@/theme/tokens';
import type { ScreenProps } from '@/utils/routes';
import { orShowFailure } from './orShowFailure';
import { RequestCard } from './requests/RequestCard';
import { acceptChat, FILTERS, type Filter, passesFilter, readRequests } from './requests/requests';

/**
 * Stands in until the member's own profile has loaded, so the filters can run from the first
 * render. As a constant it is the same object each time.
 */
const NOBODY: CommunityMe = {};

/**
 * Shows first messages from people with whom the member has no chat yet. The member accepts or
 * declines each one.
 */
export default function CommunityRequests(props: Pick<ScreenProps, 'onNavigate' | 'onBack'>) {
  const { onNavigate: go, onBack } = props;
  const load = useAsync(readRequests, [], { staysShown: true });
  const { data: me = NOBODY } = useAsync(getMe, []);
  const [filter, setFilter] = useState<Filter>('All');
  // Hides answered requests at once, without waiting for another read of the list. The ids last as
  // long as the page does.
  const [answeredIds, setAnsweredIds] = useState<readonly Id[]>([]);
  // Marks the one card that is busy; it is undefined while no answer is on its way.
  const [answeringId, setAnsweringId] = useState<Id>();

  // Accepting and declining share one action, so both get the same busy mark, the same hiding and
  // the same reload after a failure.
  const { run } = useAction(
    async (request: MessageRequest, hasAccepted: boolean) => {
      const { id } = request;
      setAnsweringId(id);
      const answer = hasAccepted
        ? await orShowFailure('Could not accept', acceptChat(request))
        : await orShowFailure('Could not decline', declineRequest(id));
      // Reset before the result is looked at, so the card stops being busy after a failure too.
      setAnsweringId(undefined);
      // Adds to the latest list rather than to the one from the render in which the tap happened,
      // so an id added in between isn't lost.
      if (answer) setAnsweredIds((previous) => [...previous, id]);
      // The server may have done it anyway. Then the request is no longer in the list.
      else load.refresh();
      return answer;
    },
    {
      // Opens the thread if the answer has a conversation id in `reply`. Without one the member
      // stays here and can go on to the next request.
      onDone: ({ reply: conversationId }) =>
        conversationId && go('community-thread', { conversationId }),
    },
  );

  // The source for both the rows and the counts. While nothing has loaded it is empty, and the
  // tabs then show a dash instead of 0.
  const openRequests = (load.data ?? []).filter(({ request }) => !answeredIds.includes(request.id));
  const rows = openRequests.filter((item) => passesFilter(filter, item, me));
  // Gets the ids in the order shown. When an answered card disappears, the next one slides into
  // its place, and a tap meant for the first could answer the second; `isBlindTap` is asked before
  // each answer for that reason.
  useRowMoves(rows.map(({ request }) => request.id));
  // Counts over all open requests, not over `rows`, so the number on a tab doesn't depend on which
  // tab is chosen. With 5 loaded and 1 answered, each tab counts among the remaining 4.
  const countOf = (name: Filter) =>
    openRequests.filter((item) => passesFilter(name, item, me)).length;
  return (
    <Screen
      title="Message Requests"
      sub="People who want to connect with you."
      onBack={onBack}
      scroll={false}
    >
      <List
        load={load}
        failure={{ title: 'Could not load requests' }}
        rows={rows}
        keyOf={({ request }) => request.id}
        header={
          <>
            <Note
              icon="lock-closed"
              title="You control your conversations"
              text="Review message requests before accepting. Stay safe and connect with people who share your interests."
            />
            <Strip role="tablist" style={styles.filters}>
              {FILTERS.map((name) => (
                <TabChip
                  key={name}
                  label={`${name} (${load.data ? countOf(name) : '—'})`}
                  isOn={name === filter}
                  onPress={() => setFilter(name)}
                />
              ))}
            </Strip>
          </>
        }
        empty={{
          icon: 'checkmark-done',
          title: 'You’re all caught up',
          hint: 'No message requests waiting.',
        }}
        footer={
          <Note
            icon="shield-checkmark"
            title="Keep Brivano a positive space"
            text="Report or block anyone who makes you uncomfortable."
          />
        }
      >
        {({ request }) => (
          <RequestCard
            request={request}
            busy={request.id === answeringId}
            onOpen={() => go('community-member', { id: request.senderId })}
            onAnswer={(hasAccepted) => !isBlindTap() && void run(request, hasAccepted)}
          />
        )}
      </List>
    </Screen>
  );
}

/**
 * Used both above and below the list, so neither place sets margins here; the space above the
 * cards comes from the filter strip.
 */
function Note({ icon, title, text }: { icon: IconName; title: string; text: string }) {
  return (
    <View style={styles.note}>
      <Icon name={icon} size={22} color={c.greenDark} />
      <View style={styles.words}>
        <Text style={styles.title}>{title}</Text>
        <Text style={styles.text}>{text}</Text>
      </View>
    </View>
  );
}

/**
 * `flex: 1` on `words` gives the text the width left beside the icon, so long notes wrap there
 * instead of running off the card.
 */
const styles = StyleSheet.create({
  filters: { marginVertical: 14 },
  note: {
    flexDirection: 'row',
    gap: 12,
    padding: 14,
    borderRadius: radius.md,
    backgroundColor: c.greenSoft,
  },
  words: { flex: 1, gap: 3 },
  title: { fontSize: 15, fontWeight: '700', color: c.text },
  text: { fontSize: 13, lineHeight: 18, color: c.textSoft },
});
