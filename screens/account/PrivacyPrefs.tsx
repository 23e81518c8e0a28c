/*
 * Lets a member set their privacy switches and their entry in the talent pool, and saves both as
 * one record. Edits go through the record hook's change function and stay local until the save
 * button is pressed. The talent pool may be absent from the record, so both display and edits fall
 * back to one shared empty pool. The work types and modes appear while the member is open to
 * opportunities.
 */
import { StyleSheet, View } from 'react-native';
import { Async, Button, Card, Chip, Heading } from '@/member-frame/kit';
import { useLeave } from '@/member-frame/kit/forms/useLeave';
import { colors, mintType } from '@/theme/colors';
import type { ScreenProps } from '@/utils/routes';
import { toggleItem } from '@/utils/toggleItem';
import { AccountPage } from './AccountPage';
import { Outcome } from './Outcome';
import {
  NOT_SAVED,
  readVisibility,
  saveVisibility,
  type TalentPool,
  toPool,
} from './preferences/records';
import { SwitchRow } from './preferences/SwitchRow';
import { PRIVACY } from './preferences/switches';
import { useRecord } from './useRecord';

/**
 * Stays outside the component so that useRecord sees the same object on each render.
 */
const SOURCE = {
  name: 'your privacy settings',
  read: readVisibility,
  send: saveVisibility,
  failure: 'Could not save.',
};

/**
 * Has the shape that SwitchRow expects of an option. Its switch edits the pool, not the privacy
 * object, which is why it stands apart from the PRIVACY list.
 */
const OPEN_TO_WORK = {
  name: 'open_to_opportunities',
  label: 'Open to opportunities',
  text: 'Let employers discover your profile',
};

/**
 * The keys are the values stored in the pool; the labels are just for display. Changing a key
 * would leave choices that are already stored without a selected chip.
 */
const WORK_TYPES = {
  full_time: 'Full Time',
  part_time: 'Part Time',
  freelance: 'Freelance',
  contract: 'Contract',
  internship: 'Internship',
};
const WORK_MODES = { remote: 'Remote', onsite: 'On-site', hybrid: 'Hybrid' };

/**
 * Stands in for an absent pool, with the lists and the flag that the screen reads. It is shared
 * between renders, so edits must copy it, as changePool does.
 */
const NO_POOL = toPool({});

export default function PrivacyPrefs({ onBack }: Pick<ScreenProps, 'onBack'>) {
  const { load, change, save, busy, problem, isSaved, isUnsaved } = useRecord(SOURCE);
  // Wraps onBack with the check for unsaved edits, so the page is given this function and not
  // onBack itself.
  const leave = useLeave(isUnsaved, onBack, { form: SOURCE.name, message: NOT_SAVED });
  // Replaces one privacy value and copies the rest, leaving the pool as it was.
  const setPrivacy = (name: string, isOn: boolean) =>
    change((previous) => ({ ...previous, privacy: { ...previous.privacy, [name]: isOn } }));
  // Applies a partial edit to the current pool. If the record has none, the first edit creates a
  // full one: turning on the switch gives the empty pool with open_to_opportunities set to true.
  // Until such an edit the record stays without a pool, since the default used for display is not
  // written back.
  const changePool = (edit: (pool: TalentPool) => Partial<TalentPool>) =>
    change(({ pool = NO_POOL, ...rest }) => ({ ...rest, pool: { ...pool, ...edit(pool) } }));
  // The name is ignored because this handler serves a single switch; SwitchRow passes it anyway.
  // Turning the switch off hides the chips but keeps the chosen types and modes, so they return
  // when it is turned on again.
  const setOpenToWork = (_: string, isOn: boolean) =>
    changePool(() => ({ open_to_opportunities: isOn }));

  // The footer waits for loading to end, and its button is disabled while the hook offers no save
  // function.
  return (
    <AccountPage
      title="Privacy & Talent Pool"
      lead="Control your visibility and job preferences"
      onBack={leave}
      backLabel="Back"
      footer={
        !load.loading && (
          <>
            <Outcome problem={problem} success={isSaved && 'Settings saved.'} centred />
            <Button title="Save Settings" busy={busy} disabled={!save} onPress={save} />
          </>
        )
      }
    >
      <Async load={load} failure={{ text: 'Could not load preferences' }}>
        {({ privacy, pool = NO_POOL }) => (
          <>
            <Card>
              <Heading style={styles.heading}>Privacy</Heading>
              {PRIVACY.map((option, index) => (
                <SwitchRow
                  key={option.name}
                  option={option}
                  isOn={privacy[option.name] === true}
                  onChange={setPrivacy}
                  last={index === PRIVACY.length - 1}
                />
              ))}
            </Card>
            <Card>
              <Heading style={styles.heading}>Talent Pool</Heading>
              <SwitchRow
                option={OPEN_TO_WORK}
                isOn={pool.open_to_opportunities}
                onChange={setOpenToWork}
                last
              />
              {pool.open_to_opportunities && (
                <>
                  <Chips
                    title="Work Types"
                    labels={WORK_TYPES}
                    selectedKeys={pool.work_types}
                    onPick={(key) =>
                      changePool(({ work_types }) => ({ work_types: toggleItem(work_types, key) }))
                    }
                  />
                  <Chips
                    title="Work Modes"
                    labels={WORK_MODES}
                    selectedKeys={pool.work_modes}
                    onPick={(key) =>
                      changePool(({ work_modes }) => ({ work_modes: toggleItem(work_modes, key) }))
                    }
                  />
                </>
              )}
            </Card>
          </>
        )}
      </Async>
    </AccountPage>
  );
}

interface ChipsProps {
  title: string;
  labels: Readonly<Record<string, string>>;
  /**
   * Typed as unknown because the entries need not be strings. One that equals no key in the labels
   * simply selects no chip.
   */
  selectedKeys: readonly unknown[];
  onPick: (key: string) => void;
}

/**
 * Shows one chip for each label, in the order of the table, and allows several to be selected. It
 * holds no state: a press reports the key, and the caller toggles it in the pool.
 */
function Chips({ title, labels, selectedKeys, onPick }: ChipsProps) {
  return (
    <>
      <Heading level={3} style={styles.title}>
        {title}
      </Heading>
      <View style={styles.chips}>
        {Object.entries(labels).map(([key, label]) => (
          <Chip
            key={key}
            label={label}
            selected={selectedKeys.includes(key)}
            onPress={() => onPick(key)}
          />
        ))}
      </View>
    </>
  );
}

/**
 * The chips wrap onto further lines when they don't fit.
 */
const styles = StyleSheet.create({
  heading: mintType.h3,
  title: { marginTop: 8, marginBottom: 8, fontSize: 14, fontWeight: '700', color: colors.text2 },
  chips: { flexDirection: 'row', flexWrap: 'wrap' },
});
