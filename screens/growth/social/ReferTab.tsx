/*
 * Shows the member's invite link, the figures on their referrals, the steps to the reward and the
 * people they invited. A single cached load supplies all of it except the steps, which are fixed
 * text. The link card and the list of people are left out if there is nothing to put in them,
 * while the figures and steps stay.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Async, Card, Heading, Row } from '@/member-frame/kit';
import { Button } from '@/member-frame/kit/Button';
import { useCopied } from '@/member-frame/kit/copy';
import { ListRow } from '@/member-frame/kit/ListRow';
import { Steps } from '@/member-frame/kit/mint/Steps';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { useCached } from '@/member-frame/kit/useCached';
import { reportCopy } from '@/screens/growth/referral/referrals';
import { colors, mintType } from '@/theme/colors';
import { readReferral } from './hub';

/**
 * Shown in this order. The 50 also appears in the text of the earnings figure and as the divisor
 * in `readReferral`, so a change to the reward has to reach all three.
 */
const STEPS = [
  'They open your link and create an account. Nothing is paid at this point. An install on its own has never counted.',
  'They finish their first round. Free or paid, solo or in a pool — any completed round of ten questions.',
  'Both of you get 50 Gold (bonus diamonds). Credited within a minute and visible in your ledger as a referral reward.',
];

export function ReferTab() {
  // Uses the same key and reader as the figures above the polls, so both must expect the same
  // shape of data.
  const load = useCached('hub referral', readReferral, []);
  // `copied` drives the button's title, which changes to "Copied" and later back.
  const clipboard = useCopied(1600);
  return (
    <Async load={load}>
      {({ link, invitedCount, testedCount, earnings, people }) => (
        <>
          {link !== '' && (
            <Card>
              <Text style={styles.label}>YOUR INVITE LINK</Text>
              <Text numberOfLines={1} style={styles.link}>
                {link}
              </Text>
              <Button
                title={clipboard.copied ? 'Copied' : 'Copy link'}
                icon="copy-outline"
                onPress={() => {
                  // Not awaited, so the report on the next line goes out as soon as copying has
                  // started, not when it has finished.
                  void clipboard.copy(link);
                  reportCopy();
                }}
              />
              <Text style={styles.text}>
                You earn when the person you invited actually tests — not when they install. Both
                sides get the reward, and it lands in bonus diamonds, not cash, so there is nothing
                to withdraw before it is yours.
              </Text>
            </Card>
          )}
          <Card>
            <Figure title="INVITED" text="People who opened your link" value={invitedCount} />
            <Figure
              title="TESTED A ROUND"
              text="The point the reward unlocks"
              value={testedCount}
              color={colors.greenVal}
            />
            <Figure
              last
              title="BONUS DIAMONDS EARNED"
              text="50 per qualifying friend"
              value={earnings}
              color={colors.blueVal}
            />
          </Card>
          <Steps title="How the reward unlocks" steps={STEPS} />
          {people.length > 0 && (
            <Card>
              <Heading style={styles.title}>People you invited</Heading>
              {people.map(({ name, when, state, reward, isPaid }, index) => (
                // biome-ignore lint/suspicious/noArrayIndexKey: they have no id, and names can repeat
                <Row key={index} style={styles.person}>
                  <View style={styles.words}>
                    <Text style={styles.name}>{name}</Text>
                    <Text style={styles.small}>{when}</Text>
                  </View>
                  <StatusPill
                    dot={false}
                    tone={isPaid ? 'good' : 'quiet'}
                    label={state.toUpperCase()}
                  />
                  <Text style={[styles.name, isPaid && { color: colors.greenVal }]}>{reward}</Text>
                </Row>
              ))}
            </Card>
          )}
        </>
      )}
    </Async>
  );
}

/**
 * Everything except `value` and `color` is passed on to `ListRow` unchanged.
 */
interface FigureProps {
  title: string;
  text: string;
  /**
   * Needs a real number. `readReferral` makes sure of that for the tested count by estimating it
   * if the server doesn't send one.
   */
  value: number;
  color?: string;
  last?: boolean;
}

/**
 * Separates the two props that style the number from the rest, so that a prop added to
 * `FigureProps` reaches `ListRow` by itself. Without a color the number has that of normal text.
 */
const Figure = ({ value, color = colors.text1, ...row }: FigureProps) => (
  <ListRow {...row} right={<Text style={[styles.figure, { color }]}>{value}</Text>} />
);

/**
 * In a person's row, `words` starts from a width of 110 and grows into the free space. If the
 * status and reward don't fit beside it, `flexWrap` moves them to the next line instead of
 * squeezing the name. `name` also styles the reward, whose color changes once it is paid.
 */
const styles = StyleSheet.create({
  figure: { fontSize: 22, fontWeight: '800' },
  label: { fontSize: 12, fontWeight: '700', color: colors.text3 },
  link: { marginVertical: 8, fontSize: 15, color: colors.text1 },
  text: { ...mintType.body, marginTop: 10 },
  title: mintType.h3,
  person: { flexWrap: 'wrap', gap: 10, marginTop: 12 },
  words: { flexGrow: 1, flexBasis: 110 },
  name: { fontSize: 15, fontWeight: '600', color: colors.text1 },
  small: { fontSize: 13, color: colors.text3 },
});
