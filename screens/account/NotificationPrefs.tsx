/*
 * Lets a member edit which notifications they get and through which channels, then save all of it
 * at once. A record hook holds the edited copy next to the saved one, and each switch changes the
 * edited copy through the same change function. Nothing is sent until the save button is pressed,
 * and the way back goes through a guard that knows about unsaved edits. The summary at the top
 * compares the two copies, so it can tell what is active from what is merely chosen.
 */
import { useRef } from 'react';
import { type ScrollView, StyleSheet, Text, View } from 'react-native';
import { Async, Button, Card, Row, Section } from '@/member-frame/kit';
import { showField } from '@/member-frame/kit/forms/showField';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { useLeave } from '@/member-frame/kit/forms/useLeave';
import { colors } from '@/theme/colors';
import type { Wire } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import { sameContent } from '@/utils/same';
import { AccountPage } from './AccountPage';
import { Note } from './Note';
import { Outcome } from './Outcome';
import { NOT_SAVED, readDelivery, saveDelivery } from './preferences/records';
import { SwitchRow } from './preferences/SwitchRow';
import {
  ACTIVITY,
  CHANNELS,
  DEFAULTS,
  EMAIL,
  IN_APP,
  PUSH,
  type Switch,
  valuesOf,
} from './preferences/switches';
import { useRecord } from './useRecord';

export { default as PrivacyPrefs } from './PrivacyPrefs';

/**
 * Kept outside the component so that useRecord gets the same object on each render. The name also
 * labels the form for the leave guard.
 */
const SOURCE = {
  name: 'your notification settings',
  read: readDelivery,
  send: saveDelivery,
  failure: 'Could not save your preferences.',
};

export default function NotificationPrefs({ onBack }: Pick<ScreenProps, 'onBack'>) {
  // The screen keeps no settings of its own: what it shows comes from the edited record, and
  // savedRecord serves just for comparison.
  const record = useRecord(SOURCE);
  const { load, savedRecord, change, save, busy } = record;
  // The page's back button must call this instead of onBack, or the guard would be skipped and
  // unsaved edits could be lost.
  const leave = useLeave(record.isUnsaved, onBack, { form: SOURCE.name, message: NOT_SAVED });
  const page = useRef<ScrollView>(null);
  // Marks the channel section so that the Review button in the summary can bring it into view
  // within the page's scroll view. The plain View around that section exists to carry this ref.
  const channelsView = useRef<View>(null);
  // Merges into the notifications instead of replacing them. The activity, email and in-app
  // sections share this one object, so turning all activity alerts off must leave the values of
  // the other two alone. Building on the previous record, not on the rendered settings, lets edits
  // made in quick succession add up.
  const changeNotifications = (changes: Wire) =>
    change((previous) => ({
      ...previous,
      notifications: { ...previous.notifications, ...changes },
    }));
  // Channels live in their own object beside the notifications. Given push off and email on,
  // turning push on yields both on.
  const setChannel = (name: string, isOn: boolean) =>
    change((previous) => ({ ...previous, channels: { ...previous.channels, [name]: isOn } }));
  // A single switch is a merge with one entry, so it follows the same path as "Turn all on".
  const setNotification = (name: string, isOn: boolean) => changeNotifications({ [name]: isOn });

  // A missing save function disables the button and hides the reset link with its hint. Resetting
  // swaps the whole record for the defaults, channels included, but as an ordinary edit: it still
  // has to be saved.
  return (
    <AccountPage
      title="Notification preferences"
      lead="Choose what you hear about and where we reach you."
      onBack={leave}
      scrollRef={page}
      footer={
        !load.loading && (
          <>
            <Outcome
              problem={record.problem}
              success={record.isSaved && 'Your preferences were saved.'}
              centred
            />
            <Button
              title="Save preferences"
              icon="checkmark"
              busy={busy}
              disabled={!save}
              onPress={save}
            />
          </>
        )
      }
    >
      <Async load={load} failure={{ text: 'Could not load your preferences.' }}>
        {(settings) => (
          <>
            <Summary
              channels={settings.channels}
              isSaved={sameContent(settings.channels, savedRecord?.channels)}
              onReview={() => showField(channelsView.current ?? undefined, page.current)}
            />
            {settings.channels[PUSH] !== true && (
              <Note
                tone="warn"
                icon="notifications-off-outline"
                title="Push notifications are off"
                text="Turn push on to get alerts on this device."
              >
                <Button title="Enable" onPress={() => setChannel(PUSH, true)} style={styles.part} />
              </Note>
            )}
            <Section title="Activity alerts" cards>
              <Row style={styles.links}>
                <TextLink
                  title="Turn all on"
                  onPress={() => changeNotifications(valuesOf(ACTIVITY, true))}
                />
                <Text style={styles.text}>|</Text>
                <TextLink
                  title="Turn all off"
                  onPress={() => changeNotifications(valuesOf(ACTIVITY, false))}
                />
              </Row>
              <Switches
                options={ACTIVITY}
                values={settings.notifications}
                onChange={setNotification}
              />
            </Section>
            <Section title="Email notifications" cards>
              <Switches
                options={EMAIL}
                values={settings.notifications}
                onChange={setNotification}
              />
            </Section>
            <Section title="In-app notifications" cards>
              <Switches
                options={IN_APP}
                values={settings.notifications}
                onChange={setNotification}
              />
            </Section>
            <View ref={channelsView}>
              <Section title="Communication channels" cards>
                <View style={styles.channels}>
                  {CHANNELS.map((channel) => {
                    // A channel that is missing from the record counts as off. Summary uses the
                    // same strict test, so its count agrees with the switches.
                    const isOn = settings.channels[channel.name] === true;
                    return (
                      <Card
                        key={channel.name}
                        tone={isOn ? 'good' : undefined}
                        style={styles.channel}
                      >
                        <SwitchRow option={channel} isOn={isOn} onChange={setChannel} last />
                      </Card>
                    );
                  })}
                </View>
              </Section>
            </View>
          </>
        )}
      </Async>
      {save && (
        <>
          <Text style={styles.hint}>Changes apply to this account across your devices.</Text>
          <TextLink title="Reset to defaults" onPress={() => change(() => DEFAULTS)} />
        </>
      )}
    </AccountPage>
  );
}

/**
 * Takes the edited channels, not the saved ones, together with the result of comparing the two.
 */
interface SummaryProps {
  channels: Wire;
  /**
   * Says whether the channels match the saved record. Unsaved changes to notifications don't
   * affect it.
   */
  isSaved: boolean;
  onReview: () => void;
}

/**
 * Describes the channels as they stand in the edited record, and marks the count as pending while
 * it differs from what is saved.
 */
function Summary({ channels, isSaved, onReview }: SummaryProps) {
  // Walks the known channels rather than the record's keys. A channel without a value is therefore
  // listed as off, and an unknown key in the record is ignored.
  const offLabels = CHANNELS.filter(({ name }) => channels[name] !== true).map(
    ({ label }) => label,
  );
  // If one of four channels were off, this would read "3 of 4 delivery channels active", followed
  // by "once you save" until the change is stored.
  const countText = `${CHANNELS.length - offLabels.length} of ${CHANNELS.length} delivery channels active`;
  return (
    <Note
      icon="paper-plane-outline"
      title={isSaved ? countText : `${countText} once you save`}
      text={
        offLabels.length === 0
          ? 'Every channel is on.'
          : `${offLabels.join(', ')} ${offLabels.length === 1 ? 'is' : 'are'} off.`
      }
    >
      <Button title="Review" variant="secondary" onPress={onReview} style={styles.part} />
    </Note>
  );
}

interface SwitchesProps {
  options: readonly Switch[];
  /**
   * May hold more entries than the options: each section gets the whole notifications object and
   * picks its own names from it.
   */
  values: Wire;
  onChange: (name: string, isOn: boolean) => void;
}

/** Two in a row if there is room. */
function Switches({ options, values, onChange }: SwitchesProps) {
  // Just the final option is marked as last, even when two switches share the bottom row.
  return (
    <Card style={styles.switches}>
      {options.map((option, index) => (
        <View key={option.name} style={styles.cell}>
          <SwitchRow
            option={option}
            isOn={values[option.name] === true}
            onChange={onChange}
            last={index === options.length - 1}
          />
        </View>
      ))}
    </Card>
  );
}

/**
 * Two cells at 45% leave no room for a third. The minimum widths decide when pairs break up:
 * switches need 240 + 24 + 240 = 504 points inside their card, and channel cards need 260 + 12 +
 * 260 = 532. Below that each takes a full row.
 */
const styles = StyleSheet.create({
  part: { alignSelf: 'flex-start', minWidth: 110, marginTop: 10 },
  links: { marginTop: -12, marginLeft: -8 },
  text: { color: colors.text3 },
  switches: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 24, paddingVertical: 4 },
  cell: { flexGrow: 1, flexBasis: '45%', minWidth: 240 },
  channels: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 12 },
  channel: { flexGrow: 1, flexBasis: '45%', minWidth: 260, paddingVertical: 4 },
  hint: { marginTop: 10, fontSize: 13, textAlign: 'center', color: colors.text3 },
});
