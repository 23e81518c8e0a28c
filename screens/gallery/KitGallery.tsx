/*
 * Lays out the kit components with sample values on one page. `KitGallery` goes through a short
 * load and then draws `Pieces`, which places one component for each section. The sections share no
 * state, so each can be changed alone. The handlers written here change local state, open an
 * alert, go back in the browser's history or do nothing. Many samples are extremes, such as a very
 * long name, progress above 100 or an empty list of options.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import {
  Async,
  Badge,
  Button,
  Card,
  Chip,
  ComingSoon,
  Diamonds,
  EmptyState,
  ErrorState,
  LoadingState,
  Overlay,
  Progress,
  Rail,
  ResponsiveGrid,
  Row,
  Screen,
  SearchField,
  Section,
  SeeAll,
  Sheet,
  Stat,
  Toggle,
} from '../../member-frame/kit';
import { Gem } from '../../member-frame/kit/Gem';
import {
  AdminHead,
  Chips,
  Field,
  Notice,
  Select,
  StatCard,
  StatusPill,
  Steps,
  stockText,
  when,
} from '../../member-frame/kit/portal';
import { pulling, useAsync } from '../../member-frame/kit/useAsync';
import { Picture } from '../../platform/Picture';
import { bvAlert } from '../../services/alert';
import { c, space, type } from '../../theme/tokens';
import { pause } from '../../utils/pause';

/** Every piece of both kits in every state, for whoever changes one. */

const LONG = 'Wanjikũ Nyambura Kamau-Ochieng of Kakamega and Nairobi';
/**
 * Serves as the loaded data, the chips, the rail and the ward labels. The names are also React
 * keys, so they must differ, and `Chosen` expects Nairobi and Kisumu among them.
 */
const TOWNS = ['Nairobi', 'Mombasa', 'Kisumu', 'Nakuru', 'Eldoret', 'Thika', 'Malindi', 'Kitale'];

export default function KitGallery() {
  // Counts how often the load function has run. The badge in the header shows it, so a refresh can
  // be seen to have loaded again.
  const [rounds, setRounds] = useState(0);
  const page = useAsync(async () => {
    // Counted before the wait, so the badge changes when a load begins and not when it ends. The
    // updater form adds to the latest count even if this function comes from an earlier render.
    setRounds((count) => count + 1);
    // Without the wait the load would finish almost at once, and there would be no time to look at
    // the loading state.
    await pause(300);
    return TOWNS;
  });
  // The loaded towns are not passed on: `Pieces` takes no data, and the load is there to put
  // `Async` and the refresh through their states.
  return (
    <Screen
      title="Kit"
      onBack={() => window.history.back()}
      right={<Badge label={`Loaded ${rounds}`} />}
      refresh={pulling(page)}
      footer={<Button title="In the footer" icon="cart-outline" />}
    >
      <Async state={page}>{() => <Pieces />}</Async>
    </Screen>
  );
}

/**
 * The test of this page waits for the text "Form" as the sign that the pieces are drawn, then
 * checks the whole tree for loose text. That title has to stay, and no other element may have
 * exactly this text, because `findByText` fails on two matches.
 */
function Pieces() {
  return (
    <>
      <Buttons />
      <Chosen />
      <Figures />
      <Grounds />
      <Rails />
      <Layers />
      <Alerts />
      <Loads />
      <Frames />
      <Portal />
      <Form />
    </>
  );
}

function Buttons() {
  // One count for all the buttons. The disabled and the busy button get the same handler as the
  // others, so the count shows whether a press on them comes through.
  const [presses, setPresses] = useState(0);
  const press = () => setPresses((count) => count + 1);
  // The long title shows how a label behaves when it does not fit on one line. In the pair below
  // it, both buttons have `flex: 1` and share the width equally.
  return (
    <Section title="Button" action={<Text style={type.small}>{`Pressed ${presses}`}</Text>}>
      <View style={styles.stack}>
        <Button title="Primary" onPress={press} />
        <Button title="Diamond" variant="diamond" icon="diamond-outline" onPress={press} />
        <Button title="Secondary" variant="secondary" icon="share-outline" onPress={press} />
        <Button title="Danger" variant="danger" icon="trash-outline" onPress={press} />
        <Button title="Disabled" disabled onPress={press} />
        <Button title="Busy" busy onPress={press} />
        <Button title={`Send 12,500 diamonds to ${LONG}`} icon="send" onPress={press} />
        <Row style={styles.pair}>
          <Button title="Not now" variant="secondary" style={styles.grow} onPress={press} />
          <Button title="Continue" style={styles.grow} onPress={press} />
        </Row>
      </View>
    </Section>
  );
}

function Chosen() {
  // Holds one name, so choosing a chip releases the one before. The long name is a chip like the
  // others and can be chosen too.
  const [town, setTown] = useState('Nairobi');
  // Only feeds the field. The chips below are not filtered by it.
  const [search, setSearch] = useState('');
  const [near, setNear] = useState(true);
  // The second switch has a bare `value`, which is true in JSX. With `disabled` and an empty
  // handler it stays on, next to one that can be switched.
  return (
    <Section title="Search, chips and switch">
      <SearchField value={search} onChange={setSearch} placeholder="Find a town" />
      <Row style={styles.chips}>
        {[...TOWNS, LONG].map((name) => (
          <Chip
            key={name}
            label={name}
            icon={name === 'Kisumu' ? '🎣' : undefined}
            selected={name === town}
            onPress={() => setTown(name)}
          />
        ))}
      </Row>
      <Row style={styles.pair}>
        <Text style={[type.body, styles.grow]}>Show what is near me</Text>
        <Toggle value={near} onChange={setNear} accessibilityLabel="Show what is near me" />
        <Toggle value disabled onChange={() => {}} accessibilityLabel="Always on" />
      </Row>
    </Section>
  );
}

function Figures() {
  // The bars show nothing, a part, and 130, which is past full and shows how the bar treats a
  // value out of range. `as const` keeps the tones as literal types; as plain strings they would
  // not fit a `tone` that allows only certain names.
  return (
    <Section title="Figures" action={<Gem size={22} />}>
      <Card>
        <Row>
          <Stat label="Diamonds" value="12,500" tone="green" />
          <Stat label="Orders this month" value={3} />
          <Stat label="Rank" value="#1,204" />
        </Row>
      </Card>
      <View style={styles.stack}>
        <Diamonds n={1_234_567} size="lg" showWorth />
        <Diamonds n={250} />
        <Diamonds n={40} size="sm" showWorth />
        <Progress pct={0} />
        <Progress pct={35} accessibilityLabel="Course finished" />
        <Progress pct={130} tone={c.goldDark} />
        <Row style={styles.wrap}>
          {(['green', 'purple', 'orange', 'red', 'blue', 'grey'] as const).map((tone) => (
            <Badge key={tone} label={tone} tone={tone} />
          ))}
        </Row>
      </View>
    </Section>
  );
}

function Grounds() {
  // Lets the second card show that it was pressed. Each press turns the text over, so a second
  // press brings the first text back.
  const [opened, setOpened] = useState(false);
  // The three pictures differ in their source: a file at the root of the site, a path named as
  // missing that comes with a fallback, and no source and no fallback at all.
  return (
    <Section title="Card, grid and picture">
      <ResponsiveGrid>
        <Card>
          <Text style={type.h3}>Java Corner</Text>
          <Text style={type.small}>A card that only shows something.</Text>
        </Card>
        <Card onPress={() => setOpened(!opened)}>
          <Text style={type.h3}>{LONG}</Text>
          <Text style={type.small}>{opened ? 'Pressed.' : 'A card to press.'}</Text>
        </Card>
        <Card>
          <Row style={styles.pair}>
            <Picture
              source={{ uri: '/favicon.ico' }}
              style={styles.picture}
              accessibilityLabel="A picture"
            />
            <Picture
              source={{ uri: '/no-such-picture.png' }}
              style={styles.picture}
              fallback={<Text style={type.h2}>W</Text>}
            />
            <Picture source={undefined} style={[styles.picture, styles.round]} />
          </Row>
        </Card>
      </ResponsiveGrid>
    </Section>
  );
}

function Rails() {
  // Both rails get the same height, so the loading one can be compared with the filled one.
  const height = { fixed: 52, text: 20 };
  // The second rail has no list and its child function returns null, so whatever appears there is
  // drawn by the rail itself.
  return (
    <Section title="Rail" action={<SeeAll of="towns" onPress={() => {}} />}>
      <Rail load={{ loading: false }} list={TOWNS} height={height}>
        {(town) => (
          <Card key={town} style={styles.town}>
            <Text style={type.h3}>{town}</Text>
          </Card>
        )}
      </Rail>
      <Rail load={{ loading: true }} list={undefined} height={height}>
        {() => null}
      </Rail>
    </Section>
  );
}

function Layers() {
  // One value for both layers, so at most one can be open. Undefined means that both are closed.
  const [open, setOpen] = useState<'overlay' | 'sheet'>();
  const close = () => setOpen(undefined);
  // Both layers are always rendered and learn from `open` whether to show. They share `close`,
  // which is also what their own buttons call.
  return (
    <Section title="Overlay and sheet">
      <Row style={[styles.pair, styles.wrap]}>
        <Button title="Open overlay" variant="secondary" onPress={() => setOpen('overlay')} />
        <Button title="Open sheet" variant="secondary" onPress={() => setOpen('sheet')} />
      </Row>
      <Overlay
        open={open === 'overlay'}
        onClose={close}
        accessibilityLabel="A box"
        dim={0.22}
        style={styles.centre}
      >
        <Card style={styles.box}>
          <Text style={type.h3}>A box in a layer</Text>
          <Button title="Done" onPress={close} />
        </Card>
      </Overlay>
      <Sheet open={open === 'sheet'} onClose={close} title="A sheet with a field">
        <TypedField label="Phone number or email" />
        <Button title="Send" onPress={close} />
      </Sheet>
    </Section>
  );
}

function Alerts() {
  // Returns a handler instead of showing the alert. Calling `bvAlert` directly in the lists below
  // would show the answer as soon as the list is built, before anyone has chosen.
  const answered = (answer: string) => () => bvAlert(answer);
  // The three alerts grow in size: a title alone, a question with two answers, and an offer with
  // three answers and a long text. The cancel answers have no handler, so no second alert follows
  // them.
  return (
    <Section title="Alerts">
      <Row style={[styles.pair, styles.wrap]}>
        <Button title="Tell" variant="secondary" onPress={() => bvAlert('Your clip is saved')} />
        <Button
          title="Ask"
          variant="secondary"
          onPress={() =>
            bvAlert('Delete this clip?', 'It is gone for everyone who has the link.', [
              { text: 'Cancel', style: 'cancel' },
              { text: 'Delete', style: 'destructive', onPress: answered('Deleted') },
            ])
          }
        />
        <Button
          title="Offer"
          variant="secondary"
          onPress={() =>
            bvAlert('Add a photo', LONG, [
              { text: 'Take a photo', onPress: answered('Camera') },
              { text: 'Choose from the gallery', onPress: answered('Gallery') },
              { text: 'Not now', style: 'cancel' },
            ])
          }
        />
      </Row>
    </Section>
  );
}

function Loads() {
  // These states are drawn directly with fixed props and not through `Async`, so they stay side by
  // side and do not pass with a real load.
  return (
    <Section title="States of a load">
      <ResponsiveGrid>
        <Card>
          <LoadingState label="Loading offers…" />
        </Card>
        <Card>
          <ErrorState code="rate_limit_exceeded" onRetry={() => {}} />
        </Card>
        <Card>
          <EmptyState
            icon="cart-outline"
            title="Your cart is empty"
            hint="What you add from a shop waits here until you pay."
            action={<Button title="Find shops" />}
          />
        </Card>
      </ResponsiveGrid>
    </Section>
  );
}

function Frames() {
  // The screens differ in what they leave out: one has a long title with a badge beside it, one
  // has no title and does not scroll, and the last is the ready-made page for something still to
  // come.
  return (
    <Section title="Screen">
      <ResponsiveGrid>
        <Framed>
          <Screen title={LONG} onBack={() => {}} right={<Badge label="New" tone="red" />}>
            <Text style={type.body}>A long title gives way to what stands beside it.</Text>
          </Screen>
        </Framed>
        <Framed>
          <Screen onBack={() => {}} scroll={false}>
            <LoadingState />
          </Screen>
        </Framed>
        <Framed>
          <ComingSoon title="Talent search" onBack={() => {}} />
        </Framed>
      </ResponsiveGrid>
    </Section>
  );
}

function Portal() {
  // Moves only the mark on the chips, as there is no list to filter here. It starts with the key
  // of the first option.
  const [filter, setFilter] = useState('all');
  // One chip has a count of 0 and one has no count, two cases that a plain truth test in the kit
  // would mix up. The pills come with a status and a label, with a status alone, and with a label
  // alone. The stock sample has a fraction, 2.5 kg.
  return (
    <Section title="Portal kit">
      <AdminHead
        title="Merchants"
        sub="Applications, listings and payouts of every shop"
        action={<Button title="Add" icon="add" />}
      />
      <Row style={styles.pair}>
        <StatCard icon="storefront-outline" value={128} label="Live shops" onPress={() => {}} />
        <StatCard icon="time-outline" value="1,204,500" label="Waiting for review" tone="amber" />
      </Row>
      <Notice text="Check the registration number against the certificate before you approve." />
      <Notice icon="checkmark-circle-outline" tone="green" text="Saved." />
      <Chips
        value={filter}
        onChange={setFilter}
        options={[
          { key: 'all', label: 'All', count: 128 },
          { key: 'pending', label: 'Pending review', count: 0 },
          { key: 'live', label: 'Live' },
          { key: 'suspended', label: 'Suspended', count: 3 },
        ]}
      />
      <Row style={[styles.wrap, styles.pair]}>
        <StatusPill merchant="approved" label="Approved" />
        <StatusPill merchant="pending_review" label="Pending review" />
        <StatusPill merchant="rejected" label="Rejected" />
        <StatusPill merchant="approved" />
        <StatusPill listing="active" />
        <StatusPill listing="paused" />
        <StatusPill listing="archived" />
        <StatusPill label="Neutral" />
      </Row>
      <Text style={type.small}>{when('2026-03-05 14:05:00')}</Text>
      <Text style={type.small}>{stockText('low', 2.5, 'kg')}</Text>
      <Steps step={2} total={3} label="Pricing and stock" />
    </Section>
  );
}

/**
 * A list long enough to try the picker with many options. The town repeats after eight entries but
 * the number does not, so each label is unique: index 0 gives "Nairobi ward 1", index 8 "Nairobi
 * ward 9" and index 199 "Kitale ward 200". It is built once, outside the component, so each render
 * passes the same array.
 */
const SUBCOUNTIES = Array.from({ length: 200 }, (_, at) => ({
  value: at + 1,
  label: `${TOWNS[at % TOWNS.length]} ward ${at + 1}`,
}));

function Form() {
  // Starts undefined, so this picker opens with nothing chosen, while `kind` below starts with a
  // value that is in its options.
  const [ward, setWard] = useState<number>();
  const [kind, setKind] = useState<string>('shop');
  // The paybill uses `Field` directly because its value is fixed and cannot be edited, so it needs
  // no state. The county picker combines an error with an empty list of options.
  return (
    <Section title="Form">
      <TypedField label="Business name" required placeholder="As on the certificate" />
      <TypedField label="Price" keyboardType="decimal-pad" right={<Text>KSh</Text>} />
      <TypedField label="Password" secure />
      <TypedField label="Phone number" error="Enter your phone number, for example 712 345 678." />
      <TypedField label="About the shop" multiline maxLength={80} />
      <Field label="Paybill" value="400200" editable={false} />
      <Select label="Ward" required value={ward} options={SUBCOUNTIES} onChange={setWard} />
      <Select
        label="County"
        error="Choose the county of the shop."
        value={undefined}
        options={[]}
        onChange={() => {}}
      />
      <Select
        label="Kind of business"
        value={kind}
        onChange={setKind}
        options={[
          { value: 'shop', label: 'Shop' },
          { value: 'service', label: LONG },
        ]}
      />
    </Section>
  );
}

/**
 * Gives each sample field its own text, so the form needs no state for them. The props type is
 * taken from `Field` without the two props that are set here. Those two come after the spread, so
 * they win over anything passed in.
 */
function TypedField(props: Omit<Parameters<typeof Field>[0], 'value' | 'onChangeText'>) {
  const [value, setValue] = useState('');
  return <Field {...props} value={value} onChangeText={setValue} />;
}

/**
 * Gives a page component a box of 380 high in place of the whole window, and cuts off what sticks
 * out, so several can stand on one page.
 */
function Framed({ children }: { children: ReactNode }) {
  return <View style={styles.frame}>{children}</View>;
}

/**
 * `pair` and `wrap` both set `gap`, so their order in a style array matters: `[pair, wrap]` ends
 * with the `xs` gap and `[wrap, pair]` with the `sm` one. In the same way `round` has to follow
 * `picture`, whose radius of 12 it replaces with 32, half the width.
 */
const styles = StyleSheet.create({
  stack: { gap: space.sm },
  pair: { gap: space.sm, marginBottom: space.sm },
  chips: { flexWrap: 'wrap', marginTop: space.md },
  wrap: { flexWrap: 'wrap', gap: space.xs },
  grow: { flex: 1 },
  picture: { width: 64, height: 64, borderRadius: 12 },
  round: { borderRadius: 32 },
  town: { width: 130, marginRight: space.sm },
  centre: { alignItems: 'center', justifyContent: 'center', padding: space.lg },
  box: { width: '100%', maxWidth: 320, gap: space.md },
  frame: {
    height: 380,
    marginBottom: space.md,
    borderWidth: 1,
    borderColor: c.border,
    overflow: 'hidden',
  },
});
