/*
 * Shows a member's claim with its link, checklist and screenshot, above a button for each action
 * the server offers. `ReviewSheet` hands the record to `Claim`, which displays it, and to
 * `ClaimDecision`, which holds the typed reason and the version staff looked at. A pressed button
 * goes through `decide`, which compares the reason with what the action needs, and then
 * `deciding.run`, which reads the claim again and sends the decision if nothing has changed.
 * `onDecided` then tells the caller.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import { Button } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { NOTHING_DONE } from '@/member-frame/kit/once';
import { openOutside } from '@/member-frame/kit/openOutside';
import { useAction } from '@/member-frame/kit/useAction';
import { Picture } from '@/platform/Picture';
import { Touch } from '@/platform/Touch';
import { adminApi, type EarnReviewRow } from '@/screens/staff/calls';
import { ifUnchanged } from '@/screens/staff/kit/ifUnchanged';
import { bvAlert } from '@/services/alert';
import { c, radius, type } from '@/theme/tokens';
import { siteOf } from '@/utils/url';
import { decisionOf } from './decisions';
import { RecordSheet } from './RecordSheet';

/**
 * Each pair is a key in the claim's `checklist` and the label staff read. A key that the checklist
 * lacks shows as ✗.
 */
const CHECKS = [
  ['min_length', '15 s or longer'],
  ['hashtag', '#BrivanoChallenge'],
  ['tagged', 'Tags Brivano'],
  ['shows_app', 'Shows the app'],
] as const;

interface ReviewSheetProps {
  /** The sheet is open while this is set. */
  row: EarnReviewRow | undefined;
  onClose: () => void;
  /** Called after a decision, even if the sheet is closed or shows another claim by then. */
  onDecided: (row: EarnReviewRow) => void;
}

export function ReviewSheet({ row, onClose, onDecided }: ReviewSheetProps) {
  // The key below joins kind and id, as in `engagement 1`. Another claim therefore starts with an
  // empty reason and its own checked version, while a reload of the same claim keeps both.
  return (
    <RecordSheet record={row} titleOf={({ member }) => member} onClose={onClose}>
      {(current) => (
        <>
          <Claim row={current} />
          <ClaimDecision
            key={`${current.kind} ${current.id}`}
            row={current}
            onDecided={onDecided}
          />
        </>
      )}
    </RecordSheet>
  );
}

function Claim({ row: { handle, platform, url, checklist, image } }: { row: EarnReviewRow }) {
  // Undefined or empty if the address isn't one to open; the text of the address still shows, but
  // a tap does nothing.
  const site = siteOf(url);
  return (
    <>
      {handle !== '' && (
        <Text style={type.body}>{`Registered ${platform} account: @${handle}`}</Text>
      )}
      <Touch
        role="link"
        hitSlop={10}
        onPress={() => {
          // A member typed this address, so only open web pages.
          if (site) void openOutside(url);
        }}
      >
        <Text numberOfLines={2} style={styles.link}>
          {url}
        </Text>
        {site && <Text style={type.small}>{`Opens ${site}`}</Text>}
      </Touch>
      {Object.keys(checklist).length > 0 && (
        <View style={styles.checks}>
          {CHECKS.map(([flag, label]) => (
            <Text key={flag} style={type.body}>
              {`${checklist[flag] ? '✓' : '✗'} ${label} (member confirmed; check the video)`}
            </Text>
          ))}
        </View>
      )}
      {image === '' ? (
        <Text style={type.small}>No screenshot.</Text>
      ) : (
        <Picture
          key={image}
          source={mediaSource(image)}
          fit="contain"
          accessibilityLabel="Screenshot"
          fallback={<Text style={type.small}>The screenshot can’t be shown.</Text>}
          style={styles.picture}
        />
      )}
    </>
  );
}

interface ClaimDecisionProps extends Pick<ReviewSheetProps, 'onDecided'> {
  row: EarnReviewRow;
}

function ClaimDecision({ row, onDecided }: ClaimDecisionProps) {
  const { kind, id, member, actions } = row;
  // Kept as typed; `decide` trims it, so a reason of spaces counts as none.
  const [reason, setReason] = useState('');
  // Staff look at the post in the browser. When they come back, `row` may be about another post.
  const [checkedRow, setCheckedRow] = useState<EarnReviewRow | undefined>(row);
  // The action and reason are arguments, so a run keeps the values it was started with even if the
  // field is edited meanwhile.
  const deciding = useAction(
    async (action: string, trimmedReason: string) => {
      // Compares the claim on the server with the version staff looked at, not with the latest
      // `row`, which may have reloaded unnoticed. If they differ, `checkedRow` is cleared, and the
      // next attempt compares with the `row` on show by then.
      await ifUnchanged(
        checkedRow ?? row,
        () => adminApi.earnReview(kind, id),
        () => adminApi.decideEarnReview(kind, id, action, trimmedReason || undefined),
        () => setCheckedRow(undefined),
      );
      // The same value that `check` gives below when the action is no longer offered, so both ways
      // of learning the outcome agree.
      return 'decided';
    },
    {
      alert: 'Not done',
      once: {
        name: `decision on ${kind} ${id}`,
        // If the reply was lost, a colleague may have made the decision.
        describe: () => [`${member}’s claim`, 'decided'],
        // The server doesn't offer an action again once it was done.
        check: async (action) =>
          (await adminApi.earnReview(kind, id)).actions.includes(action) ? NOTHING_DONE : 'decided',
      },
      // Passes on the claim that was decided, so the caller needn't rely on which one is open now.
      onDone: () => onDecided(row),
    },
  );
  // This return has to stay below the hooks: the actions of a mounted claim can run out on a
  // reload, and React needs the same hooks on each render.
  if (actions.length === 0) return <Text style={type.small}>Nothing to do on this one.</Text>;

  // Runs at once if need and reason match: `reject` with “Copied”, or `approve` with an empty
  // field. `reject` without a reason asks for one, and `approve` with “Copied” asks for
  // confirmation first.
  function decide(action: string): void {
    const trimmedReason = reason.trim();
    const { label, needsReason = false } = decisionOf(action);
    const hasReason = trimmedReason !== '';
    const run = () => void deciding.run(action, trimmedReason);
    if (needsReason === hasReason) run();
    else if (needsReason) bvAlert('Add a reason', 'The member sees it.');
    else {
      // The button that pays is right below the reason for a rejection.
      bvAlert(`${label}?`, 'You have entered a reason to reject it.', [
        { text: 'Back', style: 'cancel' },
        { text: label, onPress: run },
      ]);
    }
  }

  return (
    <>
      {actions.some((action) => decisionOf(action).needsReason) && (
        <Field
          label="Reason (for reject or reverse)"
          unlabelled
          placeholder="Reason (for reject or reverse)"
          value={reason}
          onChangeText={setReason}
        />
      )}
      {actions.map((action) => {
        // An action that `decisionOf` doesn't know gets its own name as the label. While one
        // decision runs, every button here is disabled, so a second can't start beside it.
        const { label, variant } = decisionOf(action);
        return (
          <Button
            key={action}
            title={deciding.busy ? 'Working…' : label}
            variant={variant}
            disabled={deciding.busy}
            onPress={() => decide(action)}
          />
        );
      })}
    </>
  );
}

const styles = StyleSheet.create({
  link: { fontSize: 14, textDecorationLine: 'underline', color: c.greenDark },
  checks: { gap: 4 },
  picture: { width: '100%', height: 360, borderRadius: radius.sm },
});
