/*
 * Explains an offer in words: a numbered list of steps, and terms that fold out from a one-line
 * summary. Both build their sentences from the same `OfferInfo`, and leave out the part about
 * paying when the item has no known price. The shop's kind decides the steps, while the terms
 * depend on the end date and the limit on places. Only the fold has state.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { endsLabel, stillToPay } from '@/member-frame/data/merchants';
import { Card, Section } from '@/member-frame/kit';
import { Icon, type IconName } from '@/platform/Icon';
import { c, type } from '@/theme/tokens';
import { type OfferInfo, placesLeft } from './info';

export function HowToUse({ info: { offer, merchant } }: { info: OfferInfo }) {
  const { diamondCost, item } = offer;
  // Starts with a space because it is joined straight onto the sentence below. It is empty for a
  // price of 0 or less, so that sentence then ends after the diamonds.
  const payText = item.priceKes > 0 ? ` and you pay ${stillToPay(offer)}` : '';
  const deduction = `${diamondCost} diamonds are used${payText}`;
  // The icon is also the React key, so no icon may appear twice within one list. The numbers come
  // from the index, so steps can be moved without renumbering.
  const steps: [IconName, string][] = merchant.isOnlineOnly
    ? [
        ['checkmark-circle-outline', 'Confirm the offer here'],
        ['link-outline', 'Send the seller your reference'],
        ['diamond-outline', deduction],
      ]
    : [
        ['storefront-outline', 'Go to the shop'],
        ['scan-outline', 'Scan the QR code at the counter'],
        ['diamond-outline', deduction],
      ];
  return (
    <Section title="How to use this offer">
      {steps.map(([icon, text], index) => (
        <View key={icon} style={styles.step}>
          <Icon name={icon} size={20} color={c.green} />
          <Text style={styles.text}>
            {index + 1}. {text}
          </Text>
        </View>
      ))}
    </Section>
  );
}

/** Shows a summary of the terms in one line. A press shows all of them. */
export function Terms({ info }: { info: OfferInfo }) {
  // Controls the arrow, the line limit of the summary and the card together. The full terms are
  // built only while this is true.
  const [isExpanded, setExpanded] = useState(false);
  const { offer } = info;
  // Either the text or `false`. It asks whether there is a limit, not how many places remain, so
  // it stays even at 0 places.
  const limitText = placesLeft(offer) !== undefined && 'While the offer lasts';
  // `filter` drops a missing end date or limit before joining, so no separator is left over. With
  // only an end date, the result is like "Once per member · Ends 5 Mar".
  const summary = ['Once per member', endsLabel(offer), limitText].filter(Boolean).join(' · ');
  return (
    <>
      <Pressable
        role="button"
        aria-expanded={isExpanded}
        onPress={() => setExpanded(!isExpanded)}
        style={styles.summary}
      >
        <Icon name="document-text-outline" size={18} color={c.muted} />
        <Text numberOfLines={isExpanded ? undefined : 1} style={[type.small, styles.text]}>
          {summary}
        </Text>
        <Icon name={isExpanded ? 'chevron-up' : 'chevron-down'} size={18} color={c.muted} />
      </Pressable>
      {isExpanded && (
        <Card>
          {termsOf(info).map((term) => (
            <View key={term} style={styles.term}>
              <Text style={type.small}>•</Text>
              <Text style={[type.small, styles.text]}>{term}</Text>
            </View>
          ))}
        </Card>
      )}
    </>
  );
}

/**
 * The sentences double as React keys in `Terms`, so they must differ from each other.
 */
function termsOf({ offer, merchant }: OfferInfo): string[] {
  const { diamondCost, item } = offer;
  // Relies on the wording of `endsLabel`: "Ends 5 Mar" becomes "It ends on 5 Mar". If that label
  // changes, this must change too, because `replace` returns a text without a match as it is.
  const endText = endsLabel(offer)?.replace('Ends', 'It ends on');
  const payText =
    item.priceKes > 0 ? `, and you pay ${stillToPay(offer)} to ${merchant.name} yourself` : '';
  // The empty array adds no entry at all, where an empty string would leave a bullet without text.
  return [
    'Each member can use this offer once.',
    ...(endText ? [`${endText}, or earlier if every place is claimed.`] : []),
    `The ${diamondCost} diamonds come from your earned balance. Promotional diamonds cannot be used.`,
    `Diamonds are deducted when you confirm${payText}.`,
    'If the merchant does not honour it, report it from your redemption history and a moderator will review it.',
  ];
}

/**
 * `text` serves both the steps and the terms. Its `flex` makes long sentences wrap beside the icon
 * or bullet.
 */
const styles = StyleSheet.create({
  step: { flexDirection: 'row', gap: 10, paddingVertical: 7 },
  text: { flex: 1, fontSize: 14, lineHeight: 20 },
  summary: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 48 },
  term: { flexDirection: 'row', gap: 8, paddingVertical: 4 },
});
