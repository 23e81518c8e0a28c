/*
 * Lists the test suites and, once one is tapped, shows that suite in place of the list. Both views
 * belong to one component, so the loaded list and the chosen filter outlive a visit to a suite.
 * Going back clears `openSuite`, and the list returns without a new mount of this screen.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { api } from '@/api/backend';
import { Async, Card, Row } from '@/member-frame/kit';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { colors, mintType } from '@/theme/colors';
import { records, text, type Wire } from '@/utils/json';
import { requireReply } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import type { Filter } from './qa/results';
import { Suite } from './qa/Suite';

async function loadSuites(): Promise<Wire[]> {
  // A refusal of access becomes an empty list rather than a failed load. Other replies go through
  // `requireReply` before their suites are read.
  const reply = await api.getQaSuites();
  // Staff who aren't testers have no suites.
  return reply?.error === 'access_denied' ? [] : records(requireReply(reply).suites);
}

/** Where testers follow the steps of a test by hand and record the results. */
export default function QaRunnerScreen({ onBack }: Pick<ScreenProps, 'onBack'>) {
  const suites = useAsync(loadSuites, [], { staysShown: true });
  // Holds the suite as it was in the list when tapped, not just its id, so a later load of the
  // list doesn't alter the open one.
  const [openSuite, setOpenSuite] = useState<Wire>();
  /** Kept when the tester opens another suite. */
  const [filter, setFilter] = useState<Filter>('all');
  // Stays below the hooks, so that they run in the same order whether or not a suite is open.
  if (openSuite) {
    return (
      <Suite
        suite={openSuite}
        filter={filter}
        onFilter={setFilter}
        onBack={() => setOpenSuite(undefined)}
      />
    );
  }
  // A suite without an id is keyed by its position in the list, and one without a description gets
  // no empty line of text.
  return (
    <MintPage
      title="QA Runner"
      subtitle="Select a suite to start testing"
      backLabel="< Back"
      onBack={onBack}
      refresh={pullToRefresh(suites)}
    >
      <Async load={suites}>
        {(list) =>
          list.map((suite, index) => (
            <Card key={text(suite.id) || index} onPress={() => setOpenSuite(suite)}>
              <Row style={styles.head}>
                <Text style={styles.name}>{text(suite.name)}</Text>
                <StatusPill label={text(suite.chapter_count)} dot={false} />
              </Row>
              {text(suite.description) !== '' && (
                <Text style={styles.text}>{text(suite.description)}</Text>
              )}
            </Card>
          ))
        }
      </Async>
    </MintPage>
  );
}

const styles = StyleSheet.create({
  head: { gap: 8 },
  name: { flex: 1, fontSize: 16, fontWeight: '800', color: colors.text1 },
  text: { ...mintType.body, marginTop: 4 },
});
