/*
 * Presents the ambassador programme: the offer, the host's own progress, an earnings calculator,
 * the ladders, support and questions. Only the progress part and the marks that depend on the
 * host's level need the backend; everything else is drawn from the texts and ladder modules at
 * once. So the page doesn't wait for the load, and a failed load costs only the progress block.
 * The calculator and the question list each keep their own state, so typing or opening an answer
 * doesn't render the whole screen again.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { numberOr, recordOf, textFrom } from '@/api/fields';
import { Button, Card, Heading, LoadingState, Progress, Row } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { ListRow } from '@/member-frame/kit/ListRow';
import { Figures } from '@/member-frame/kit/mint/Figures';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { Steps } from '@/member-frame/kit/mint/Steps';
import { ErrorState } from '@/member-frame/kit/states';
import { pullToRefresh } from '@/member-frame/kit/useAsync';
import { useCached } from '@/member-frame/kit/useCached';
import { colors, mintType } from '@/theme/colors';
import { readableInk } from '@/theme/palettes';
import { formatWhole, useMoney } from '@/utils/currency';
import { requireReply } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { estimateEarnings, HOST_LADDER, rungOf } from './ambassador/ladder';
import * as texts from './ambassador/texts';

/**
 * The level falls back to 'rookie' and the numbers to 0, so a host with no record yet can still be
 * placed on the ladder.
 */
const toHost = recordOf({
  level: textFrom('host_level', 'rookie'),
  xp: numberOr('hosting_xp', 0),
  playerCount: numberOr('unique_players', 0),
  rake: numberOr('rake_earnings', 0),
});

type Host = ReturnType<typeof toHost>;

/**
 * Goes through the general read call with a path, and through requireReply before mapping, so
 * toHost works on an accepted reply.
 */
const readHost = async () =>
  toHost(requireReply(await api.read('/api/mobile/ambassador/dashboard')));

export default function AmbassadorScreen({
  onNavigate,
  onBack,
}: Pick<ScreenProps, 'onNavigate' | 'onBack'>) {
  const load = useCached('ambassador', readHost, []);
  // Undefined until a load has succeeded, hence the optional chaining wherever the level is read
  // below.
  const host = load.data;
  // False while loading and after a failed first load as well, so the button at the end offers
  // hosting pools until a legend level has really been read.
  const isLegend = host?.level === 'legend';
  // The error is shown only when there is no host to show: if a refresh fails while earlier data
  // is held, the old progress stays on screen. In the host ladder, the row whose key equals the
  // host's level gets both the "YOU" suffix and the highlight; before the data arrives no key
  // matches, so no row is marked.
  return (
    <MintPage onBack={onBack} backLabel="Back" refresh={pullToRefresh(load)}>
      <Text style={styles.badge}>🚀 Join the movement</Text>
      <Headline
        title={
          <Text>
            Earn up to{'\n'}
            <Gold>$ 60,000+/month</Gold>
          </Text>
        }
        text={'Host squad pools. Bring real players.\nClimb the ladder. Get a real salary.'}
      />
      <Tiles tiles={texts.OFFERS} />

      <Heading style={styles.heading}>Your Host Progress</Heading>
      {load.loading && <LoadingState />}
      {load.error && !host && <ErrorState code={load.error} onRetry={load.reload} />}
      {host && <HostProgress host={host} />}

      <Heading style={styles.heading}>
        Calculate Your <Gold>Earnings</Gold>
      </Heading>
      <Calculator />

      <Heading style={styles.heading}>
        What You <Green>Get</Green>
      </Heading>
      <Card>
        {texts.BENEFITS.map(([emoji, title, text], index) => (
          <ListRow
            key={title}
            emoji={emoji}
            title={title}
            text={text}
            last={index === texts.BENEFITS.length - 1}
          />
        ))}
      </Card>

      <Steps
        title={
          <Text>
            How It <Green>Works</Green>
          </Text>
        }
        steps={texts.STEPS.map(([title, text]) => `${title}: ${text}`)}
      />

      <Heading style={styles.heading}>
        Host <Green>Ladder</Green>
      </Heading>
      <Card>
        {HOST_LADDER.map(({ key, name, minXp, icon, color }) => (
          <Line
            key={key}
            label={`${icon} ${name}${key === host?.level ? ' · YOU' : ''}`}
            value={`${minXp}+ XP`}
            color={readableInk(color)}
            isMarked={key === host?.level}
          />
        ))}
      </Card>

      <Heading style={styles.heading}>
        The <Gold>Salary Ladder</Gold>
      </Heading>
      <Text style={[styles.text, styles.under]}>Earn more as you grow. Real monthly salary.</Text>
      <Card>
        {texts.SALARY_LADDER.map(([level, salary]) => (
          <Line key={level} label={level} value={salary} isMarked={level === texts.MARKED_LEVEL} />
        ))}
      </Card>

      <Card tone="good">
        <Heading style={styles.title}>⚡ Zero Risk. Seriously.</Heading>
        {texts.NO_RISK.map((line) => (
          <Text key={line} style={styles.text}>
            ✓ {line}
          </Text>
        ))}
        <Text style={[styles.text, styles.closing]}>You can stop whenever you like.</Text>
      </Card>

      <Heading style={styles.heading}>
        You Won't Be <Green>Alone</Green>
      </Heading>
      <Tiles tiles={texts.SUPPORT} />

      <Heading style={styles.heading}>FAQ</Heading>
      <Questions />

      {isLegend ? (
        <Button
          title="Apply for Ambassador"
          onPress={() => onNavigate('support-tickets', texts.APPLICATION)}
        />
      ) : (
        <Button title="Start Hosting Pools" onPress={() => onNavigate('pools')} />
      )}
      <TextLink title="View Host Dashboard →" onPress={() => onNavigate('agent-dashboard')} />
    </MintPage>
  );
}

/**
 * Colours part of a heading. It must be nested in another Text to flow inline with the words
 * around it, and it takes a single plain string as its child.
 */
const Gold = ({ children }: { children: string }) => (
  <Text style={{ color: colors.goldVal }}>{children}</Text>
);

const Green = ({ children }: { children: string }) => (
  <Text style={{ color: colors.greenVal }}>{children}</Text>
);

/**
 * Rendered only once the host is loaded, so it needs no loading or empty state of its own.
 */
function HostProgress({ host: { level, xp, playerCount, rake } }: { host: Host }) {
  const { fmtWalletUSD } = useMoney();
  // rungOf places the host by level and XP together, and also gives the next rung and the
  // percentage for the bar.
  const { rung, next, percent } = rungOf(level, xp);
  // Without a next rung there is nothing to climb to, so the bar and its caption disappear and
  // only the rung's name is left. Otherwise the caption sets total XP against the next rung's
  // minimum: a host with 300 XP facing a rung at 500 reads "300/500 XP".
  return (
    <>
      <Figures
        figures={[
          { label: 'XP', value: xp },
          { label: 'Players', value: playerCount },
          { label: 'Rake', value: fmtWalletUSD(rake), color: colors.greenVal },
        ]}
      />
      <Card>
        <Text style={[styles.title, { color: readableInk(rung.color) }]}>
          {`${rung.icon} ${rung.name}`}
        </Text>
        {next && (
          <>
            <View style={styles.bar}>
              <Progress pct={percent} />
            </View>
            <Text style={styles.text}>{`${xp}/${next.minXp} XP to ${next.name}`}</Text>
          </>
        )}
      </Card>
    </>
  );
}

/**
 * Recomputes the estimate on each render from the typed text, so the results follow the field
 * without a submit button or an effect.
 */
function Calculator() {
  // Held as text, not as a number, so the field can be emptied or half typed without the input
  // being rewritten under the user.
  const [playerText, setPlayerText] = useState('100');
  const { fmtWalletUSD } = useMoney();
  // Gets the raw text, so turning it into a number, including when the field is blank, is left to
  // estimateEarnings. The number-pad setting only picks the keyboard; it doesn't filter pasted
  // text. The length limit of 6 caps a typed whole number at 999999.
  const { gold, poolCount, rake } = estimateEarnings(playerText);
  // Kept in one variable because it appears in two rows. The total joins rake and gold with a plus
  // sign as text, since one is money and the other Gold, and no sum is calculated.
  const goldText = `${formatWhole(gold)} Gold`;
  return (
    <Card>
      <Field
        label="How many players can you bring?"
        placeholder="100"
        value={playerText}
        onChangeText={setPlayerText}
        keyboardType="number-pad"
        maxLength={6}
        style={styles.field}
      />
      <Line label="🥇 Gold from referrals" value={goldText} />
      <Line label={`💰 Rake from ~${poolCount} pools`} value={fmtWalletUSD(rake)} />
      <Line label="Total potential" value={`${fmtWalletUSD(rake)} + ${goldText}`} isMarked />
      <Text style={styles.text}>+ $ 5,000-60,000/month salary after graduation!</Text>
    </Card>
  );
}

interface LineProps {
  label: string;
  value: string;
  /**
   * Gives the row a green background and turns its value green; the label keeps its own colour.
   */
  isMarked?: boolean;
  /** The colour of the label. */
  color?: string;
}

/**
 * One label and value row, shared by both ladders and the calculator. Later entries in a style
 * array win, which is how the given label colour and the green value replace the defaults. The
 * screen above can use this constant before its definition because it is read at render time,
 * after the module has been evaluated.
 */
const Line = ({ label, value, isMarked, color = colors.text1 }: LineProps) => (
  <View style={[styles.line, isMarked && styles.marked]}>
    <Text style={[styles.label, { color }]}>{label}</Text>
    <Text style={[styles.value, isMarked && { color: colors.greenVal }]}>{value}</Text>
  </View>
);

/**
 * Each tile is marked accessible so that a screen reader treats the emoji and its label as one
 * element. The label is the key, so labels within one set must differ.
 */
const Tiles = ({ tiles }: { tiles: readonly (readonly [string, string])[] }) => (
  <Row style={styles.tiles}>
    {tiles.map(([emoji, label]) => (
      <View key={label} accessible style={styles.tile}>
        <Text style={styles.sign}>{emoji}</Text>
        <Text style={styles.small}>{label}</Text>
      </View>
    ))}
  </Row>
);

/**
 * An accordion with at most one answer open.
 */
function Questions() {
  // Holds the text of the open question, or undefined when all are closed. One value instead of a
  // flag per question is what closes the previous answer when another opens.
  const [shownQuestion, setShownQuestion] = useState<string>();
  return (
    <Card>
      {texts.FAQ.map(([question, answer]) => {
        // Questions are compared by their text, which is also the key, so two with the same
        // wording would open together. Pressing an open question sets undefined and closes it.
        const isOpen = shownQuestion === question;
        return (
          <View key={question}>
            <Pressable
              role="button"
              aria-expanded={isOpen}
              style={styles.question}
              onPress={() => setShownQuestion(isOpen ? undefined : question)}
            >
              <Text style={[styles.label, styles.bold]}>{question}</Text>
              <Text aria-hidden style={styles.sign}>
                {isOpen ? '\u2212' : '+'}
              </Text>
            </Pressable>
            {isOpen && <Text style={[styles.text, styles.answer]}>{answer}</Text>}
          </View>
        );
      })}
    </Card>
  );
}

/**
 * Some entries are meant to be layered: "under" and "answer" come after "text" in their arrays to
 * override its top margin. Tiles have a basis of 44%, so two fit beside the 10 point gap on a
 * usual phone width while a third would need 132% and wraps; growing lets a lone last tile fill
 * its row. The automatic left margin keeps a value at the right edge even after it has wrapped
 * below its label.
 */
const styles = StyleSheet.create({
  badge: {
    marginBottom: 10,
    fontSize: 14,
    fontWeight: '700',
    textAlign: 'center',
    color: colors.greenVal,
  },
  title: mintType.h2,
  heading: { ...mintType.h2, marginTop: 14, marginBottom: 10 },
  text: { ...mintType.body, marginTop: 6 },
  under: { marginTop: -6, marginBottom: 10 },
  closing: { fontStyle: 'italic' },
  bar: { marginTop: 10 },
  field: { marginTop: 0, marginBottom: 10 },
  // In large text, the value moves to the next line.
  line: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    alignContent: 'center',
    gap: 10,
    minHeight: 40,
    paddingHorizontal: 8,
    paddingVertical: 6,
    borderRadius: 8,
  },
  marked: { backgroundColor: colors.greenBg },
  label: { flexGrow: 1, flexShrink: 1, fontSize: 15, lineHeight: 21, color: colors.text1 },
  bold: { fontWeight: '700' },
  value: {
    flexShrink: 1,
    marginLeft: 'auto',
    fontSize: 15,
    fontWeight: '800',
    textAlign: 'right',
    color: colors.goldVal,
  },
  tiles: { flexWrap: 'wrap', alignItems: 'stretch', gap: 10, marginBottom: 10 },
  tile: {
    flexGrow: 1,
    flexBasis: '44%',
    alignItems: 'center',
    gap: 4,
    padding: 12,
    borderRadius: 14,
    backgroundColor: colors.bg3,
  },
  sign: { fontSize: 22, fontWeight: '800', color: colors.greenVal },
  small: { fontSize: 13, textAlign: 'center', color: colors.text2 },
  question: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 48 },
  answer: { marginTop: 0, marginBottom: 10 },
});
