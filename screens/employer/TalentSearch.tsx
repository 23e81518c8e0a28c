/*
 * Narrows a fixed list of invented candidates by text, minimum score and category, and draws a
 * card for each match. One state object holds the three criteria, and the search field, score
 * pills and category chips write to it through the same merging helper. The matches are computed
 * again on each render, so the count, the cards and the empty message agree with each other.
 * Nothing is fetched here.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Card, Row, SearchField } from '@/member-frame/kit';
import { Chips } from '@/member-frame/kit/Chips';
import { PillSelector } from '@/member-frame/kit/forms/PillSelector';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { LiveRegionText } from '@/platform/LiveRegion';
import { colors, mintType } from '@/theme/colors';
import { pluralize } from '@/utils/pluralize';
import type { ScreenProps } from '@/utils/routes';
import { DEMO_CANDIDATES } from './candidates';
import { Letter } from './Letter';

/**
 * Each key is the lowest score that still passes, so 0 lets every demo candidate through. With the
 * present list, 90 leaves the scores 96 and 91.
 */
const SCORES = [
  { key: 0, label: 'Any' },
  { key: 60, label: '60%+' },
  { key: 70, label: '70%+' },
  { key: 80, label: '80%+' },
  { key: 90, label: '90%+' },
];

/**
 * The name serves as key and label at once. 'All' is a marker that the filter tests for; the other
 * names must equal a candidate's category letter for letter. No demo candidate is in Science, so
 * that chip leads to the empty message.
 */
const CATEGORIES = ['All', 'Tech', 'Finance', 'Marketing', 'Sales', 'Science'].map((name) => ({
  key: name,
  label: name,
}));

/**
 * Serves as both the starting state and the target of "Clear filters". The type of the state is
 * inferred from it, so a new criterion has to be added here first.
 */
const NO_FILTER = { query: '', category: 'All', minScore: 0 };

/** Lets employers try a planned search with a few invented people. */
export default function TalentSearchScreen({ onBack }: Pick<ScreenProps, 'onBack'>) {
  const [filter, setFilter] = useState(NO_FILTER);
  // Merges into the previous state rather than the rendered one, so two changes in the same batch
  // both survive.
  const change = (changes: Partial<typeof filter>) =>
    setFilter((previous) => ({ ...previous, ...changes }));
  const { query, category, minScore } = filter;
  // A candidate must pass the three tests together. An empty query is contained in every string
  // and so excludes nobody. Case is ignored: "py" finds "Python" and keeps Achieng O.
  const matches = DEMO_CANDIDATES.filter(
    (candidate) =>
      (category === 'All' || candidate.category === category) &&
      candidate.score >= minScore &&
      [candidate.name, ...candidate.skills].some((text) =>
        text.toLowerCase().includes(query.toLowerCase()),
      ),
  );
  // Candidate names and skills act as React keys, so names must be unique in the list and skills
  // unique within a candidate.
  return (
    <MintPage
      backLabel="‹ Talent Search"
      subtitle="Sample data preview"
      onBack={onBack}
      right={<StatusPill tone={colors.orange} label="COMING SOON" dot={false} />}
    >
      <SearchField
        value={query}
        onChange={(typed) => change({ query: typed })}
        placeholder="Search by name or skill..."
      />
      <PillSelector
        label="Min Score:"
        options={SCORES}
        value={minScore}
        onChange={(score) => change({ minScore: score })}
      />
      <Chips
        value={category}
        options={CATEGORIES}
        onChange={(chosen) => change({ category: chosen })}
      />
      <LiveRegionText
        style={styles.count}
      >{`${pluralize(matches.length, 'candidate')} found`}</LiveRegionText>
      {matches.map(({ name, skills, score, quizzes }) => (
        <Card key={name}>
          <Row style={styles.candidate}>
            <Letter name={name} />
            <View style={styles.words}>
              <Text style={styles.name}>{name}</Text>
              <Row style={styles.skills}>
                {skills.map((skill) => (
                  <StatusPill key={skill} label={skill} dot={false} />
                ))}
              </Row>
              <Text style={styles.text}>{`${quizzes} quizzes completed`}</Text>
            </View>
            <View accessible aria-label={`Score: ${score}%`} style={styles.score}>
              <Text style={[styles.figure, { color: colorOf(score) }]}>{`${score}%`}</Text>
              <Text style={styles.text}>score</Text>
            </View>
          </Row>
        </Card>
      ))}
      {matches.length === 0 && (
        <View style={styles.none}>
          <Text style={styles.text}>No candidates match your filters.</Text>
          <TextLink title="Clear filters" onPress={() => setFilter(NO_FILTER)} />
        </View>
      )}
    </MintPage>
  );
}

/**
 * The limits are tested from the top down: 96 and 91 turn green, 88, 85 and 82 gold, and a score
 * below 75 would get the plain text color.
 */
function colorOf(score: number): string {
  if (score >= 90) return colors.greenVal;
  return score >= 75 ? colors.goldVal : colors.text1;
}

const styles = StyleSheet.create({
  count: { marginBottom: 10, fontSize: 14, color: colors.text2 },
  candidate: { alignItems: 'flex-start', gap: 12 },
  words: { flex: 1, gap: 6 },
  name: mintType.name,
  skills: { flexWrap: 'wrap', gap: 6 },
  text: mintType.small,
  score: { alignItems: 'flex-end' },
  figure: { fontSize: 18, fontWeight: '800' },
  none: { alignItems: 'center', paddingVertical: 24 },
});
