/*
 * Lists the places where the member is signed in, and ends one of them or all but the current one.
 * Server rows become typed sessions as they load. A session that has been ended is then hidden
 * through a list of ids kept beside the loaded data, so nothing has to be fetched again. The
 * button for all and the one on a card work alike: ask first, call the server, and hide the
 * sessions once the action reports that it is done. The title's count, the number on the button
 * and the cards come from the same filtered list, so they change together.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import type { Id } from '@/api/methods/route';
import { rowsIn } from '@/member-frame/data/unwrap';
import { Async, Badge, Button, Card } from '@/member-frame/kit';
import { useAction } from '@/member-frame/kit/useAction';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { bvAlert } from '@/services/alert';
import { colors, mintType } from '@/theme/colors';
import { text, type Wire } from '@/utils/json';
import { lookUp } from '@/utils/lookUp';
import { pluralize } from '@/utils/pluralize';
import { requireSuccess } from '@/utils/reply';
import { AccountPage } from './AccountPage';

/**
 * Keyed by the device type as the server writes it. A type that is not listed gets the sign after
 * ?? in SessionCard.
 */
const EMOJIS: Readonly<Record<string, string>> = { mobile: '📱', tablet: '📱', desktop: '💻' };

/** A device or browser where the member is signed in. */
interface LoginSession {
  /** Sent back exactly as the server sent it. */
  id: Id;
  /**
   * Has a fallback in toSession, because the card uses it as its title and the question before
   * revoking names it.
   */
  browser: string;
  system: string;
  device: string;
  ipAddress: string;
  loginDate: string;
  lastActivity: string;
  /**
   * Only a literal true counts. With 1 or "true" the session would be listed among the others and
   * have a Revoke button.
   */
  isCurrent: boolean;
}

/**
 * The id is cast and not passed through text() like the other fields, so a numeric id stays a
 * number.
 */
const toSession = (row: Wire): LoginSession => ({
  id: row.id as Id,
  browser: text(row.browser) || 'Unknown browser',
  system: text(row.os_name),
  device: text(row.device_type),
  ipAddress: text(row.ip_address),
  loginDate: text(row.login_date),
  lastActivity: text(row.last_activity),
  isCurrent: row.is_current === true,
});

const readSessions = async (): Promise<LoginSession[]> =>
  rowsIn(await api.getSessions(), 'sessions').map(toSession);

export default function Sessions({ onBack }: { onBack: () => void }) {
  const load = useAsync(readSessions, [], { staysShown: true });
  // Ids ended since the page was opened. With sessions 1, 2 and 3, where 3 is current, revoking 1
  // leaves two cards and a button for one other session. Ids are only added, so a reload that
  // still lists session 1 does not bring its card back.
  const [revokedIds, setRevokedIds] = useState<readonly Id[]>([]);
  // Stays undefined until there is data, which keeps the page from announcing a count of zero too
  // early.
  const sessions = load.data?.filter(({ id }) => !revokedIds.includes(id));
  const otherSessions = sessions?.filter(({ isCurrent }) => !isCurrent) ?? [];
  // Adds to the latest list and not to the one this render saw, so two revocations that finish
  // close together both stay hidden.
  const hide = (revokedSessions: LoginSession[]) =>
    setRevokedIds((previous) => [...previous, ...revokedSessions.map(({ id }) => id)]);

  const revokeAll = useAction(() => api.revokeAllOtherSessions().then(requireSuccess), {
    alert: 'Sessions not ended',
    // The request names no sessions, so the ids to hide are taken from the list on the screen.
    onDone: () => hide(otherSessions),
  });
  const askToRevokeAll = () =>
    bvAlert('Revoke All Other Sessions', 'End all sessions except this one?', [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Revoke All', style: 'destructive', onPress: () => void revokeAll.run() },
    ]);

  return (
    <AccountPage
      title="Active Sessions"
      lead={sessions && pluralize(sessions.length, 'active session')}
      onBack={onBack}
      backLabel="Back"
      refresh={pullToRefresh(load)}
    >
      <Async
        load={{ ...load, data: sessions }}
        failure={{ title: 'Your sessions could not be loaded' }}
        empty={{ icon: 'phone-portrait-outline', title: 'No active sessions' }}
      >
        {(list) => (
          <>
            {otherSessions.length > 0 && (
              <Button
                title={`Revoke All Other Sessions (${otherSessions.length})`}
                variant="danger"
                busy={revokeAll.busy}
                onPress={askToRevokeAll}
                style={styles.all}
              />
            )}
            {list.map((session) => (
              <SessionCard key={session.id} session={session} onRevoked={() => hide([session])} />
            ))}
          </>
        )}
      </Async>
    </AccountPage>
  );
}

/**
 * Each card has an action of its own, so only the button that was pressed turns busy. The card
 * does not remove itself: onRevoked makes the page filter it out.
 */
function SessionCard({ session, onRevoked }: { session: LoginSession; onRevoked: () => void }) {
  const { id, browser, system, device, ipAddress, loginDate, lastActivity, isCurrent } = session;
  const revoke = useAction(() => api.revokeSession(id).then(requireSuccess), {
    alert: 'Session not ended',
    onDone: onRevoked,
  });
  const askToRevoke = () =>
    bvAlert('Revoke Session', `End session on ${browser} / ${system}?`, [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Revoke', style: 'destructive', onPress: () => void revoke.run() },
    ]);
  return (
    <Card style={[styles.card, isCurrent && styles.current]}>
      <Text aria-hidden allowFontScaling={false} style={styles.sign}>
        {lookUp(EMOJIS, device) ?? '🖥'}
      </Text>
      <View style={styles.words}>
        <View style={styles.head}>
          <Text style={styles.title}>{browser}</Text>
          {isCurrent && <Badge label="Current" />}
        </View>
        <Text style={styles.text}>{`${system} · ${device}`}</Text>
        <Text style={styles.small}>{`IP: ${ipAddress}`}</Text>
        <Text style={styles.small}>{`Login: ${loginDate}`}</Text>
        <Text style={styles.small}>{`Last active: ${lastActivity}`}</Text>
        {!isCurrent && (
          <Button
            title="Revoke"
            accessibilityLabel={`Revoke the session on ${browser}, ${system}`}
            variant="danger"
            busy={revoke.busy}
            onPress={askToRevoke}
            style={styles.button}
          />
        )}
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  all: { marginBottom: 14 },
  card: { flexDirection: 'row', gap: 12 },
  current: { borderWidth: 1.5, borderColor: colors.green },
  sign: { fontSize: 26 },
  words: { flex: 1, gap: 2 },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  title: { ...mintType.name, flexShrink: 1 },
  text: { marginBottom: 4, fontSize: 14, color: colors.text2 },
  small: { fontSize: 13, lineHeight: 18, color: colors.text3 },
  button: { alignSelf: 'flex-start', marginTop: 10 },
});
