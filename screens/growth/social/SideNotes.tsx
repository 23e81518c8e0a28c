/*
 * Shows notes that accompany the Social page: a few friends with their online state, a reminder
 * about what pays in diamonds, and how reports are handled. It loads nothing itself and works from
 * the friends it is given. A narrow layout drops the links and the reporting card and shortens the
 * reminder.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Card, Heading, Row } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { colors, mintType } from '@/theme/colors';
import type { Navigate } from '@/utils/routes';
import type { Friend } from './hub';

/**
 * The first five are taken in the order given. They aren't sorted by online state, so offline
 * friends can fill the list.
 */
const MAX_FRIENDS = 5;

interface SideNotesProps {
  /**
   * If empty, the whole card is left out, including its link to the profile.
   */
  friends: readonly Friend[];
  isWide: boolean;
  onNavigate: Navigate;
}

/**
 * A friend's `isOnline` has three cases. True gives a green dot and "Online", false a grey dot and
 * "Offline", and undefined a grey dot with no word, so that a hidden state isn't presented as
 * offline.
 */
export function SideNotes({ friends, isWide, onNavigate }: SideNotesProps) {
  return (
    <>
      {friends.length > 0 && (
        <Card>
          <Heading style={styles.label}>FRIENDS ONLINE</Heading>
          {friends.slice(0, MAX_FRIENDS).map(({ id, name, isOnline }) => (
            <Row key={id} style={styles.friend}>
              <View
                style={[styles.dot, { backgroundColor: isOnline ? colors.green : colors.text3 }]}
              />
              <Text numberOfLines={1} style={styles.name}>
                {name}
              </Text>
              {isOnline !== undefined && (
                <Text style={styles.text}>{isOnline ? 'Online' : 'Offline'}</Text>
              )}
            </Row>
          ))}
          {isWide && (
            <TextLink title="Manage who can find you →" onPress={() => onNavigate('profile')} />
          )}
        </Card>
      )}
      <Card tone="good">
        <Heading style={styles.title}>Social is diamonds, not cash</Heading>
        <Text style={styles.text}>
          {isWide
            ? 'Polls, dares and free challenges pay in diamonds. Only a staked friend challenge moves money, and it uses the same escrow as a squad pool — both entries held, released the moment the second tasker finishes.'
            : 'Polls, dares and free challenges pay in diamonds. Only a staked friend challenge moves money.'}
        </Text>
      </Card>
      {isWide && (
        <Card>
          <Heading style={styles.label}>REPORTING</Heading>
          <Text style={styles.text}>
            Repeat harassment loses social access first and the account second — testing and earning
            are not affected while a report is open.
          </Text>
          <TextLink title="Community rules →" onPress={() => onNavigate('faq')} />
        </Card>
      )}
    </>
  );
}

/**
 * `minWidth: 0` with `flex: 1` lets a long name shrink and be cut off, which leaves room for the
 * state beside it.
 */
const styles = StyleSheet.create({
  label: { fontSize: 13, fontWeight: '800', color: colors.text1 },
  friend: { gap: 10, minHeight: 34 },
  dot: { width: 10, height: 10, borderRadius: 5 },
  name: { flex: 1, minWidth: 0, fontSize: 15, color: colors.text1 },
  title: { fontSize: 16, fontWeight: '800', color: colors.text1 },
  text: { ...mintType.body, marginTop: 4 },
});
