/*
 * Lists surveys by type, opens one in a sheet and rewards the member for finishing it. The chosen
 * type decides what is read, and the result goes into a local copy. When the form reports success,
 * that copy is changed at once, and the list and the balance are then refreshed from the server. A
 * finished survey can't be opened again, because its card gets no press handler.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { Badge, Card, Row } from '@/member-frame/kit';
import { List } from '@/member-frame/kit/List';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useCached } from '@/member-frame/kit/useCached';
import { useLocalCopy } from '@/member-frame/kit/useLocalCopy';
import { bvAlert } from '@/services/alert';
import { refreshDiamonds } from '@/services/balance';
import { colors, mintType } from '@/theme/colors';
import { radius } from '@/theme/tokens';
import { formatCount } from '@/utils/currency';
import type { ScreenProps } from '@/utils/routes';
import { SurveyForm } from './SurveyForm';
import { readSurveys, type Survey } from './survey';

/**
 * The keys go to `readSurveys` as they are, with the empty one for all types. The state's type is
 * derived from this list, so a new entry here is accepted there without another change.
 */
const TYPES = [
  { key: '', label: 'All' },
  { key: 'opinion', label: 'Opinion Polls' },
  { key: 'product', label: 'Product' },
  { key: 'market', label: 'Market Research' },
  { key: 'brand', label: 'Brand' },
  { key: 'satisfaction', label: 'Satisfaction' },
] as const;

/** Lists surveys that pay coins. */
export default function SurveysScreen({ onBack }: Pick<ScreenProps, 'onBack'>) {
  const [type, setType] = useState<(typeof TYPES)[number]['key']>('');
  // The type is a dependency, so choosing another filter reads the list for it.
  const load = useCached('surveys', () => readSurveys(type), [type]);
  const [surveys, changeSurveys] = useLocalCopy(load.data);
  // Holds the survey whose sheet is open, or undefined when none is. It's the object from the
  // moment of the press, so a refreshed list doesn't change the open form.
  const [shownSurvey, setShownSurvey] = useState<Survey>();
  // Runs once the answers are accepted. The sheet closes first, so that the thanks don't appear on
  // top of a finished form. A survey with a reward of 0 gets the thanks without a line about
  // coins.
  const thankMember = ({ id, reward }: Survey) => {
    setShownSurvey(undefined);
    changeSurveys((previous) =>
      previous?.map((one) => (one.id === id ? { ...one, isDone: true } : one)),
    );
    // The survey is already marked as done in the local copy, so its card can't be pressed while
    // this read is still on its way.
    load.refresh();
    void refreshDiamonds();
    bvAlert('Thank you!', reward > 0 ? `You earned ${formatCount(reward)} coins.` : undefined);
  };
  // The form is mounted only while a survey is shown, so closing the sheet discards the state that
  // the form holds itself.
  return (
    <MintPage
      title="Surveys & Opinions"
      subtitle="Share your opinions and earn coins"
      onBack={onBack}
      scroll={false}
    >
      <List
        load={load}
        rows={surveys}
        keyOf={({ id }) => id}
        filters={{ value: type, options: TYPES, onChange: setType }}
        failure={{ title: 'Could not load surveys', retryTitle: 'Retry' }}
        empty={{
          emoji: '📋',
          title: 'No Surveys Available',
          hint: 'Check back soon for new survey opportunities!',
        }}
      >
        {(survey) => (
          <SurveyCard
            survey={survey}
            onPress={survey.isDone ? undefined : () => setShownSurvey(survey)}
          />
        )}
      </List>
      {shownSurvey && (
        <SurveyForm
          survey={shownSurvey}
          onClose={() => setShownSurvey(undefined)}
          onDone={() => thankMember(shownSurvey)}
        />
      )}
    </MintPage>
  );
}

/**
 * Leaves out what the survey doesn't have: an empty description or category, or a reward of 0. A
 * question count of 0 is treated as unknown and shown as "? Q". A survey with the category
 * "Brand", 5 questions and no reward gets the chips "Brand" and "5 Q".
 */
function SurveyCard({ survey, onPress }: { survey: Survey; onPress?: () => void }) {
  const { title, description, category, questionCount, reward, isDone } = survey;
  return (
    <Card onPress={onPress}>
      <Row style={styles.head}>
        <Text numberOfLines={2} style={styles.title}>
          {title}
        </Text>
        {isDone && <Badge label="Done" />}
      </Row>
      {description !== '' && (
        <Text numberOfLines={2} style={styles.text}>
          {description}
        </Text>
      )}
      <Row style={styles.chips}>
        {category !== '' && <Text style={styles.chip}>{category}</Text>}
        <Text style={styles.chip}>{`${questionCount || '?'} Q`}</Text>
        {reward > 0 && (
          <Text style={[styles.chip, styles.reward]}>{`+${formatCount(reward)} coins`}</Text>
        )}
      </Row>
    </Card>
  );
}

/**
 * The title takes the free width, so a long one wraps beside the badge instead of pushing it out.
 * The chips wrap onto further lines on narrow screens.
 */
const styles = StyleSheet.create({
  head: { alignItems: 'flex-start', gap: 10 },
  title: { flex: 1, fontSize: 16, lineHeight: 21, fontWeight: '700', color: colors.text1 },
  text: { ...mintType.body, marginTop: 4 },
  chips: { flexWrap: 'wrap', gap: 8, marginTop: 10 },
  chip: {
    paddingHorizontal: 9,
    paddingVertical: 4,
    borderRadius: radius.pill,
    overflow: 'hidden',
    fontSize: 13,
    color: colors.text2,
    backgroundColor: colors.bg3,
  },
  reward: { fontWeight: '700', color: colors.goldVal, backgroundColor: colors.goldBg },
});
