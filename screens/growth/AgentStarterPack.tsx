/*
 * Shows recruiting material: the agent's link, an offer, ready-made messages to copy, and lists of
 * rules and tips. The reply is mapped by toPack, cached, and spread over the sections by the
 * render function inside Async. Each part that comes back empty is left out together with its
 * title, so a partial pack still gives a tidy page.
 */
import { StyleSheet, Text } from 'react-native';
import { api } from '@/api/backend';
import { recordOf, textFrom, texts } from '@/api/fields';
import { Async, Card, Section } from '@/member-frame/kit';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useCached } from '@/member-frame/kit/useCached';
import { colors } from '@/theme/colors';
import { requireReply } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { CopyCard } from './referral/CopyCard';

/**
 * Renames the backend's fields for the screen. The four lists must be arrays even when empty,
 * because the sections read their length straight away.
 */
const toPack = recordOf({
  link: textFrom('referral_url'),
  offer: textFrom('offer'),
  openers: texts('openers'),
  followUps: texts('follow_ups'),
  rules: texts('rules'),
  tips: texts('proof_tips'),
});

const readPack = async () => toPack(requireReply(await api.getAgentStarterPack()));

const COPIED = 'Copied to clipboard';

export default function AgentStarterPackScreen({ onBack }: Pick<ScreenProps, 'onBack'>) {
  // The key names this entry in the cache, so it should differ from the keys other screens pass to
  // useCached.
  const load = useCached('starter pack', readPack, []);
  return (
    <MintPage
      title="Starter Pack"
      subtitle="Everything you need to recruit and earn"
      onBack={onBack}
    >
      <Async load={load}>
        {({ link, offer, openers, followUps, rules, tips }) => (
          <>
            {link !== '' && <CopyCard label="YOUR AGENT LINK" text={link} copiedMessage={COPIED} />}
            {offer !== '' && (
              <Card tone="good">
                <Text style={styles.text}>{offer}</Text>
              </Card>
            )}
            <Messages title="Opening Messages" messages={openers} />
            <Messages title="Follow-up Messages" messages={followUps} />
            <Lines title="Rules" lines={rules.map((rule, index) => `${index + 1}. ${rule}`)} />
            <Lines title="Proof Tips" lines={tips} />
          </>
        )}
      </Async>
    </MintPage>
  );
}

/**
 * Gives each message its own copy card. The message text is the React key, so two identical
 * messages in one list would clash.
 */
function Messages({ title, messages }: { title: string; messages: readonly string[] }) {
  if (messages.length === 0) return null;
  return (
    <Section title={title} cards>
      {messages.map((message) => (
        <CopyCard key={message} text={message} copiedMessage={COPIED} />
      ))}
    </Section>
  );
}

function Lines({ title, lines }: { title: string; lines: readonly string[] }) {
  // Returning null here hides the section title along with the missing lines.
  if (lines.length === 0) return null;
  // All lines share one card, unlike the messages, as they are for reading and not for copying.
  // Rules arrive already numbered from 1, which also keeps repeated rules apart as keys; tips have
  // only their text.
  return (
    <Section title={title} cards>
      <Card style={styles.lines}>
        {lines.map((line) => (
          <Text key={line} style={styles.text}>
            {line}
          </Text>
        ))}
      </Card>
    </Section>
  );
}

const styles = StyleSheet.create({
  lines: { gap: 8 },
  text: { fontSize: 15, lineHeight: 22, color: colors.text1 },
});
