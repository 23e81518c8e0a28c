/*
 * Shows the member's profile as an editable form. useProfileForm supplies the loaded profile (me)
 * and the form, whose values the inputs read and whose change they call, and the save button
 * submits it. Photos go a separate way, through usePhotos, which gets setMe and so doesn't wait
 * for a save. Facts and the profile visibility are edited in one shared sheet, opened by setting
 * editedField. Until me has loaded, the inputs are disabled and the counts show a dash.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { listInterests } from '@/member-frame/data/interests';
import { Card, Heading, Screen, Toggle } from '@/member-frame/kit';
import { toMemberText } from '@/member-frame/kit/errorText';
import { FieldSheet, type SheetField } from '@/member-frame/kit/FieldSheet';
import { Field } from '@/member-frame/kit/forms/Field';
import { useLeave } from '@/member-frame/kit/forms/useLeave';
import { ListRow } from '@/member-frame/kit/ListRow';
import { Problem } from '@/member-frame/kit/Problem';
import { useAsync } from '@/member-frame/kit/useAsync';
import { Icon } from '@/platform/Icon';
import { Touch } from '@/platform/Touch';
import { c, radius, space, type } from '@/theme/tokens';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import type { ScreenProps } from '@/utils/routes';
import { truncate } from '@/utils/typed';
import { EditPhotos } from './edit/EditPhotos';
import { FactBoxes } from './edit/FactBoxes';
import { Goals } from './edit/Goals';
import { InterestChips } from './edit/InterestChips';
import { usePhotos } from './edit/usePhotos';
import { useProfileForm } from './edit/useProfileForm';
import { AUDIENCES } from './settings/rows';

const MAX_BIO_LENGTH = 300;
/**
 * At least three letters, digits, dots or underscores: 'jane_w' passes, 'ja' and 'jane w' don't.
 * Here it just picks the icon beside the username and doesn't hold back a save.
 */
const USERNAME_PATTERN = /^[A-Za-z0-9._]{3,}$/;
const VISIBILITIES = Object.entries(AUDIENCES).map(([value, label]) => ({ value, label }));

/**
 * The member's own profile, as others see it. Photos are saved immediately, and the rest with
 * "Save".
 */
export default function CommunityEditProfile({ onBack }: Pick<ScreenProps, 'onBack'>) {
  const { form, isChanged, me, setMe, load, readAgain } = useProfileForm(onBack);
  const photos = usePhotos(setMe, readAgain);
  const catalogue = useAsync(listInterests, []);
  // Holds the description of the field that the sheet is editing. Setting it opens the sheet, and
  // undefined means that the sheet is closed.
  const [editedField, setEditedField] = useState<SheetField>();
  const { values, change } = form;
  // Read once, because the input and the icon beside it both need it: an error from the form turns
  // the icon to a warning even if the pattern matches.
  const username = form.text('username');
  // Without a loaded profile the fields are blank, and saving them could clear what the server
  // has.
  const disabled = !me;
  // The back button of the page goes through this, so that unsaved changes lead to a question
  // before onBack runs.
  const leave = useLeave(isChanged, onBack, { form: form.name });
  // A dash keeps the empty start from looking like real figures: '—/6 photos' before the load, and
  // '2/6 photos' after it with two photos.
  const figureText = (figure: number) => (me ? figure : '—');

  // The error shows just while there is no profile, so a later failed load doesn't push into a
  // filled form. In the bio field, onChangeText must stay after the spread of form.text('bio'),
  // because the later prop wins and cuts the text to MAX_BIO_LENGTH. The sheet writes its result
  // under the key of the edited field, so that key must be the name of a form value.
  return (
    <Screen
      title="Edit Profile"
      sub="Show the real you. Attract the right connections."
      onBack={leave}
      scrollRef={form.scrollRef}
      right={<SaveButton isSaving={form.busy} disabled={disabled} onPress={form.submit} />}
    >
      {load.error && !me && <Problem text={toMemberText(load.error)} onRetry={load.reload} />}
      <Part title="Photos" right={`${figureText(me?.photos?.length ?? 0)}/6 photos`}>
        <EditPhotos me={me} photos={photos} isLoading={load.loading} />
      </Part>
      <Part title="Basic Information">
        <Card style={styles.form}>
          <Field
            label="Name"
            editable={!disabled}
            autoComplete="name"
            maxLength={MAX_LENGTHS.name}
            {...form.text('name')}
          />
          <Field
            label="Username"
            editable={!disabled}
            autoCapitalize="none"
            autoCorrect={false}
            maxLength={MAX_LENGTHS.username}
            right={
              !disabled && (
                <Verdict
                  isValid={!username.error && USERNAME_PATTERN.test(username.value.trim())}
                />
              )
            }
            {...username}
          />
          <Field
            label="Bio"
            editable={!disabled}
            multiline
            numberOfLines={3}
            {...form.text('bio')}
            onChangeText={(value) => change({ bio: truncate(value, MAX_BIO_LENGTH) })}
          />
          <Text style={styles.count}>{`${figureText(values.bio.length)}/${MAX_BIO_LENGTH}`}</Text>
          <FactBoxes values={values} age={me?.age} disabled={disabled} onEdit={setEditedField} />
        </Card>
      </Part>
      <Part
        title="Interests"
        right={`${figureText(values.interests.length)} selected`}
        hint="Select interests to find better matches."
      >
        <InterestChips
          catalogue={catalogue}
          labels={values.interests}
          disabled={disabled}
          onChange={(interests) => change({ interests })}
        />
      </Part>
      <Part title="Visibility & Privacy">
        <Card style={styles.list}>
          <ListRow
            icon="eye-outline"
            title="Profile Visibility"
            text="Who can open your profile"
            accessibilityLabel="Profile visibility"
            value={VISIBILITIES.find(({ value }) => value === values.visibility)?.label ?? ''}
            onPress={() => !disabled && setEditedField(visibilityField(values.visibility))}
          />
          <ListRow
            icon="location-outline"
            title="Show My Location"
            text={locationText(values.showLocation, me?.showLocation)}
            control={
              <Toggle
                accessibilityLabel="Show my location"
                value={values.showLocation}
                disabled={disabled}
                onChange={(showLocation) => change({ showLocation })}
              />
            }
          />
          <ListRow
            icon="people-outline"
            title="Show My Age"
            text="Display age on profile"
            control={
              <Toggle
                accessibilityLabel="Show my age"
                value={values.showAge}
                disabled={disabled}
                onChange={(showAge) => change({ showAge })}
              />
            }
          />
        </Card>
      </Part>
      <Part title="Community Goals" hint="What are you looking for on Brivano?">
        <Goals value={values.goal} disabled={disabled} onChange={(goal) => change({ goal })} />
      </Part>
      <FieldSheet
        field={editedField}
        onClose={() => setEditedField(undefined)}
        onSave={(key, value) => change({ [key]: value })}
      />
    </Screen>
  );
}

/**
 * The key has to be 'visibility', since the sheet's result goes to change under it. The value is
 * passed in, so the sheet starts with the unsaved choice and not with the loaded one.
 */
const visibilityField = (value: string): SheetField => ({
  key: 'visibility',
  label: 'Profile Visibility',
  value,
  options: VISIBILITIES,
  hint: 'Who may open your profile. Separate from whether you appear in discovery at all.',
});

/**
 * isVisible comes from the switch, which may not be saved yet, and level from the loaded profile.
 * So (false, 'country') gives the hidden text, (true, 'country') gives 'Country only', and a
 * different or missing level gives the text about the city.
 */
function locationText(isVisible: boolean, level: string | undefined): string {
  if (!isVisible) return 'Hidden from other members';
  return level === 'country' ? 'Country only' : 'Your city is shown';
}

interface PartProps {
  title: string;
  right?: string;
  hint?: string;
  children: ReactNode;
}

function Part({ title, right, hint, children }: PartProps) {
  return (
    <View style={styles.part}>
      <View style={styles.head}>
        <Heading style={[type.h2, styles.title]}>{title}</Heading>
        {right && <Text style={type.small}>{right}</Text>}
      </View>
      {hint && <Text style={type.small}>{hint}</Text>}
      <View style={styles.body}>{children}</View>
    </View>
  );
}

/**
 * The label stays 'Save profile' while the text changes to 'Saving…', so the button keeps its name
 * for screen readers and for the tests. It is also off during a save, so a second press can't send
 * the form twice.
 */
function SaveButton(props: { isSaving: boolean; disabled: boolean; onPress: () => void }) {
  const { isSaving, disabled, onPress } = props;
  const isOff = isSaving || disabled;
  return (
    <Touch
      role="button"
      aria-label="Save profile"
      aria-disabled={isOff}
      disabled={isOff}
      hitSlop={3}
      onPress={onPress}
      style={[styles.save, isOff && styles.off]}
    >
      <Text style={styles.saveLabel}>{isSaving ? 'Saving…' : 'Save'}</Text>
    </Touch>
  );
}

/** Only a hint, because the server decides what is valid. */
function Verdict({ isValid }: { isValid: boolean }) {
  return (
    <View style={styles.verdict}>
      <Icon
        name={isValid ? 'checkmark-circle' : 'alert-circle'}
        size={20}
        color={isValid ? c.green : c.orange}
      />
    </View>
  );
}

/**
 * The save button is at least 40 high, and its hitSlop of 3 on each side makes the area that
 * reacts 46.
 */
const styles = StyleSheet.create({
  part: { marginBottom: space.xl },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  title: { flex: 1 },
  body: { marginTop: 12 },
  form: { marginBottom: 0, paddingTop: 0 },
  list: { marginBottom: 0, paddingVertical: 0 },
  count: { marginTop: 4, fontSize: 12, textAlign: 'right', color: c.muted },
  verdict: { paddingRight: 14 },
  save: {
    minHeight: 40,
    justifyContent: 'center',
    paddingHorizontal: 18,
    borderRadius: radius.pill,
    backgroundColor: c.green,
  },
  saveLabel: { fontSize: 15, fontWeight: '700', color: c.white },
  off: { opacity: 0.5 },
});
