/*
 * Lets the member edit the links to their profiles on other networks and save them in one go.
 * useRecord supplies the edited links and the saved ones, and the difference between the two
 * decides whether saving and discarding are offered and what useLeave is told. Typed text travels
 * from LinkRow through Links up to the record and comes back down as props, so no row keeps a
 * copy. The count follows what is typed, while the order of the rows follows what is saved.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { NETWORK_KEYS, NETWORKS, type NetworkKey, profileUrl } from '@/member-frame/data/networks';
import { Async, Button, Card, Row, Section } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { leavePage, useLeave } from '@/member-frame/kit/forms/useLeave';
import { openOutside } from '@/member-frame/kit/openOutside';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { Icon } from '@/platform/Icon';
import { colors, mintType } from '@/theme/colors';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import type { ScreenProps } from '@/utils/routes';
import { AccountPage } from './AccountPage';
import { Note } from './Note';
import { Outcome } from './Outcome';
import { readLinks, type SocialLinks, saveLinks } from './social/links';
import { useRecord } from './useRecord';

/**
 * Stands outside the component, so useRecord gets the same object on each render. Its name is also
 * what useLeave receives as the form.
 */
const SOURCE = {
  name: 'your social profiles',
  // Members copy links from other apps, and Android may end this one meanwhile.
  lifetime: { copy: 'social profiles' },
  read: readLinks,
  send: saveLinks,
  failure: 'Could not save your profiles.',
};

/**
 * Spaces alone do not count as a link, so "  " is treated like an empty field.
 */
const isFilled = (entry: string): boolean => entry.trim() !== '';

export default function SocialProfile({
  onNavigate,
  onBack,
}: Pick<ScreenProps, 'onNavigate' | 'onBack'>) {
  const record = useRecord(SOURCE);
  // Here save is a flag as well as a function: without it the button is disabled and the hint
  // below is left out.
  const { load, savedRecord, change, save, busy } = record;
  const links = load.data;
  // An unsure record counts as changed even if the texts match, which keeps the save button
  // available for another try. Otherwise the texts are compared without outer spaces: "abc "
  // against a saved "abc" is no change. While either side is missing, no field can differ.
  const isChanged =
    record.isUnsure ||
    NETWORK_KEYS.some(
      (key) => links && savedRecord && links[key].trim() !== savedRecord[key].trim(),
    );
  const canSave = save && isChanged;
  // Takes the place of onBack on the page, so going back passes through useLeave with the current
  // state of the form.
  const leave = useLeave(isChanged, onBack, { form: SOURCE.name });

  return (
    <AccountPage
      title="Social profiles"
      lead="Connect the profiles you want people to discover."
      onBack={leave}
    >
      <Async load={load} failure={{ text: 'Could not load your profiles.' }}>
        {(current) => (
          <Links
            links={current}
            savedLinks={savedRecord ?? current}
            onNavigate={onNavigate}
            onType={(key, value) => change((latest) => ({ ...latest, [key]: value }))}
          />
        )}
      </Async>
      <Outcome problem={record.problem} success={record.isSaved && 'Your profiles were saved.'} />
      {!load.loading && (
        <Button
          title="Save changes"
          icon="checkmark"
          busy={busy}
          disabled={!canSave}
          onPress={save}
          style={styles.button}
        />
      )}
      {save && (
        <Text style={styles.hint}>
          {isChanged ? 'Changes appear on your profile once saved.' : 'No unsaved changes.'}
        </Text>
      )}
      {savedRecord && isChanged && (
        <TextLink
          title="Discard changes"
          disabled={busy}
          onPress={() => change(() => savedRecord)}
        />
      )}
    </AccountPage>
  );
}

interface LinksProps {
  links: SocialLinks;
  /**
   * Used only for grouping. The page passes the current links when there is no saved record, and
   * the rows are then grouped by those.
   */
  savedLinks: SocialLinks;
  onNavigate: ScreenProps['onNavigate'];
  /**
   * The entry is passed on as typed, outer spaces included. The page puts it into the latest links
   * under its key and leaves the other networks as they are.
   */
  onType: (key: NetworkKey, entry: string) => void;
}

function Links({ links, savedLinks, onNavigate, onType }: LinksProps) {
  // Counts what is in the fields now. With two saved links, typing into a third field shows 3 at
  // once, although that row stays in the lower group until the save.
  const count = NETWORK_KEYS.filter((key) => isFilled(links[key])).length;
  // Grouped by the saved links, because a field that moves while the member types would close the
  // keyboard.
  const groups = [true, false].map((isAdded) =>
    NETWORK_KEYS.filter((key) => isFilled(savedLinks[key]) === isAdded),
  );
  // An empty group gets no card, so keys[0] exists wherever it is used as a key, and no network is
  // in both groups. When a save changes the first network of a group, its card gets a new key and
  // React builds its fields anew.
  return (
    <>
      <Note
        icon="globe-outline"
        title={`${count} of ${NETWORK_KEYS.length} profiles added`}
        text="Help communities and businesses find your work online."
      >
        <Button
          title="Preview"
          variant="secondary"
          onPress={() => leavePage(() => onNavigate('community-profile'), true)}
          style={styles.part}
        />
      </Note>
      <Note
        tone="good"
        icon="eye-outline"
        title="Visible on your profile"
        text="Only links you save here will be shown."
      >
        <View style={styles.link}>
          <TextLink
            title="Privacy ›"
            accessibilityLabel="Privacy"
            onPress={() => onNavigate('privacy-prefs')}
          />
        </View>
      </Note>
      <Section
        title="Your profiles"
        action={<Text style={styles.count}>{`${count} connected`}</Text>}
        cards
      >
        {groups.map((keys) =>
          keys.length > 0 ? (
            <Card key={keys[0]}>
              {keys.map((key) => (
                <LinkRow key={key} name={key} entry={links[key]} onType={onType} />
              ))}
            </Card>
          ) : null,
        )}
      </Section>
      <Note
        tone="warn"
        icon="lock-closed-outline"
        title="Use public profile links"
        text="Never enter a password or private account token here."
      />
    </>
  );
}

interface LinkRowProps {
  name: NetworkKey;
  entry: string;
  onType: LinksProps['onType'];
}

function LinkRow({ name, entry, onType }: LinkRowProps) {
  // The placeholder also picks the keyboard: one that contains "URL" in capitals asks for the
  // keyboard for web addresses. Rewording it in NETWORKS can therefore change how the field
  // behaves.
  const { label, icon, color, placeholder, base } = NETWORKS[name];
  // The pill and the open button both depend on this address and not on whether the field has
  // text, so "✓ ADDED" and the button appear and vanish together.
  const address = profileUrl(entry, base);
  return (
    <View style={styles.network}>
      <Row style={styles.head}>
        <View style={[styles.mark, { backgroundColor: color }]}>
          <Icon name={icon} size={18} color={colors.btnInk} />
        </View>
        <Text style={styles.label}>{label}</Text>
        <View>
          <StatusPill
            tone={address ? 'good' : 'quiet'}
            label={address ? '✓ ADDED' : 'OPTIONAL'}
            dot={false}
          />
        </View>
      </Row>
      <Field
        label={label}
        unlabelled
        value={entry}
        onChangeText={(value) => onType(name, value)}
        placeholder={placeholder}
        autoCapitalize="none"
        autoCorrect={false}
        maxLength={MAX_LENGTHS.link}
        inputMode={placeholder.includes('URL') ? 'url' : 'text'}
        style={styles.field}
        right={
          address && (
            <Pressable
              role="button"
              aria-label={`Open your ${label} profile`}
              onPress={() => void openOutside(address)}
              style={styles.open}
            >
              <Icon name="open-outline" size={20} color={colors.greenVal} />
            </Pressable>
          )
        }
      />
    </View>
  );
}

/**
 * The open button is 44 by 44 around an icon of 20, which leaves 12 on each side, and its margin
 * of -10 moves the icon back towards the field's edge. The mark is a circle because its radius of
 * 17 is half of 34, so change these together.
 */
const styles = StyleSheet.create({
  part: { alignSelf: 'flex-start', minWidth: 110, marginTop: 10 },
  link: { alignItems: 'flex-start', marginLeft: -8 },
  count: { fontSize: 13, color: colors.text2 },
  network: { paddingVertical: 8 },
  head: { gap: 10 },
  mark: { width: 34, height: 34, borderRadius: 17, alignItems: 'center', justifyContent: 'center' },
  label: { ...mintType.label, flex: 1 },
  field: { marginTop: 8 },
  open: { width: 44, height: 44, marginRight: -10, alignItems: 'center', justifyContent: 'center' },
  button: { minHeight: 52 },
  hint: { marginTop: 10, fontSize: 13, textAlign: 'center', color: colors.text3 },
});
