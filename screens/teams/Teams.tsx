/*
 * Lists teams, searches them and lets the member join one by its code, all from one text field.
 * The typed text and the query are separate: typing changes only the first, and a search or a
 * refresh copies it into the second and loads again. Whether the typed text looks like a code
 * decides which button stands beside the field. Cards, a successful join and “My Team” all lead to
 * the team's page.
 */
import { useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { compactScore, readOwnTeam, readTeams, type Team } from '@/member-frame/data/teams';
import { Async, Button, Card, Heading, Row } from '@/member-frame/kit';
import { toMemberText } from '@/member-frame/kit/errorText';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { SearchField } from '@/member-frame/kit/SearchField';
import { useAction } from '@/member-frame/kit/useAction';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { number } from '@/utils/json';
import { pluralize } from '@/utils/pluralize';
import { requireReply } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { Emblem } from './Emblem';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

/**
 * Accepts 4 to 8 characters without lower-case letters. “LION7” passes and “Lions” doesn't; “2024”
 * passes too, since digits have no case.
 */
const isCode = (text: string): boolean =>
  text.length >= 4 && text.length <= 8 && text === text.toUpperCase();

/** The best teams, with a search and a way to join a team by its code. */
export default function TeamsListScreen({ onNavigate: go, onBack }: Props) {
  const [typedText, setTypedText] = useState('');
  // A ref and not state, because searchFor sets it and reloads in the same step; new state would
  // be visible only after the next render.
  const query = useRef('');
  // After a failed search, the earlier teams would look like its results.
  const [isSearch, setIsSearch] = useState(false);
  // The empty dependency list means that typing loads nothing; later loads are started by
  // searchFor and refresh.
  const load = useAsync(() => readTeams(query.current), [], { staysShown: !isSearch });
  const ownId = load.data?.ownId;
  const openTeam = (teamId: number) => go('team-detail', { teamId });
  const searchFor = (newQuery: string) => {
    query.current = newQuery;
    setIsSearch(true);
    load.reload();
  };
  const joining = useAction((code: string) => api.joinTeam(undefined, code).then(requireReply), {
    alert: 'Error',
    once: {
      name: 'team by code',
      describe: (code) => [`your request to join the team ${code}`, 'sent'],
      // Looks for a team of the member's own that has this code, since belonging to some other
      // team says nothing about this request. The result has the team_id field of a reply, so
      // onDone can read both alike.
      async check(code) {
        const [ownTeam] = await readOwnTeam();
        return ownTeam?.code === code.toUpperCase() ? { team_id: ownTeam.id } : undefined;
      },
      awayButton: 'See the team',
    },
    // Without a team id in the reply there is no page to open, so the member stays on the list.
    onDone: ({ team_id: id }) => {
      if (id) openTeam(number(id));
    },
  });
  const joinTeam = () => {
    const code = typedText.trim();
    if (code) joining.run(code);
  };
  // After an error, pulling down repeats the load as a search. Otherwise it takes over the typed
  // text, even if that was never submitted, and ends the search mode, so the teams on screen may
  // stay while it loads.
  const refresh = () => {
    if (load.error) return searchFor(typedText);
    query.current = typedText;
    setIsSearch(false);
    load.refresh();
  };
  return (
    <MintPage
      title="Teams"
      onBack={onBack}
      right={
        load.data &&
        (ownId ? (
          <Button title="My Team" variant="secondary" onPress={() => openTeam(ownId)} />
        ) : (
          <Button title="+ Create" onPress={() => go('create-team')} />
        ))
      }
      refresh={{ ...pullToRefresh(load), onRefresh: refresh }}
    >
      <Row style={styles.search}>
        <View style={styles.grow}>
          <SearchField
            value={typedText}
            onChange={setTypedText}
            placeholder="Search or enter team code"
            onSubmit={() => searchFor(typedText)}
          />
        </View>
        {isCode(typedText) ? (
          <Button title="Join" busy={joining.busy} onPress={joinTeam} />
        ) : (
          <Button
            title="🔍"
            accessibilityLabel="Search"
            variant="secondary"
            onPress={() => searchFor(typedText)}
          />
        )}
      </Row>
      <Heading style={styles.caption}>TOP TEAMS</Heading>
      <Async
        load={{ ...load, data: load.data?.teams, reload: () => searchFor('') }}
        failure={{ text: toMemberText(load.error, 'Could not load teams'), retryTitle: 'Retry' }}
        empty={{ emoji: '👥', title: 'No teams found' }}
      >
        {(teams) =>
          teams.map((team, index) => (
            <TeamCard key={team.id} team={team} index={index} onPress={() => openTeam(team.id)} />
          ))
        }
      </Async>
    </MintPage>
  );
}

/**
 * For the first three places. From the fourth on, the lookup gives undefined and TeamCard falls
 * back to the third text colour.
 */
const RANK_COLORS = [colors.goldVal, colors.text3, colors.orange];

/**
 * The number is the position in the list shown, so the first result of a search is also 1 and gets
 * the green border and score.
 */
function TeamCard({ team, index, onPress }: { team: Team; index: number; onPress: () => void }) {
  const isFirst = index === 0;
  return (
    <Card onPress={onPress} style={[styles.team, isFirst && styles.first]}>
      <Text style={[styles.place, { color: RANK_COLORS[index] ?? colors.text3 }]}>{index + 1}</Text>
      <Emblem team={team} />
      <View style={styles.grow}>
        <Text numberOfLines={2} style={styles.name}>
          {team.name}
        </Text>
        <Text style={styles.members}>{pluralize(team.memberCount, 'member')}</Text>
      </View>
      <Text style={[styles.score, isFirst && styles.best]}>{compactScore(team.score)}</Text>
    </Card>
  );
}

const styles = StyleSheet.create({
  search: { gap: space.sm, marginBottom: space.lg },
  grow: { flex: 1, minWidth: 0 },
  caption: {
    marginBottom: space.sm,
    fontSize: 13,
    fontWeight: '800',
    letterSpacing: 1,
    color: colors.text2,
  },
  team: { flexDirection: 'row', alignItems: 'center', gap: 10, marginBottom: space.sm },
  first: { borderWidth: 1, borderColor: colors.green },
  place: { minWidth: 22, fontSize: 17, fontWeight: '800', textAlign: 'center' },
  name: mintType.name,
  members: { marginTop: 2, fontSize: 13, color: colors.text2 },
  score: { fontSize: 16, fontWeight: '800', color: colors.text1 },
  best: { color: colors.greenVal },
});
