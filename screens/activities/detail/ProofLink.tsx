/*
 * Shows a proof address as a card that opens the page when pressed, and falls back to a plain
 * labelled card for an address that proofPage gives no page for.
 */
import { StyleSheet, Text } from 'react-native';
import { proofPage } from '@/member-frame/cards/task/proofPage';
import { Card } from '@/member-frame/kit';
import { NOT_OPENED, openOutside } from '@/member-frame/kit/openOutside';
import { colors, mintType } from '@/theme/colors';
import { siteOf } from '@/utils/url';
import { CardLabel, LabelledCard } from './LabelledCard';

interface ProofLinkProps {
  label: string;
  address: string;
  /** Shown instead of the address. */
  linkText?: string;
}

/** Shows a link to the proof, or plain text if the address isn't a web page. */
export function ProofLink({ label, address, linkText }: ProofLinkProps) {
  const url = proofPage(address);
  // The address stays selectable here, because LabelledCard renders its children as selectable
  // text. A linkText is ignored in this case.
  if (!url) return <LabelledCard label={label}>{address}</LabelledCard>;
  // A custom linkText hides the address, and then the line naming the site is left out as well.
  const site = linkText ? undefined : siteOf(url);
  return (
    <Card
      accessibilityLabel={linkText ?? `Open the proof: ${url}`}
      onPress={() => void openOutside(url, NOT_OPENED)}
    >
      <CardLabel label={label} />
      <Text numberOfLines={2} style={styles.link}>
        {linkText ?? url}
      </Text>
      {site && <Text style={styles.site}>{`Opens ${site}`}</Text>}
    </Card>
  );
}

const styles = StyleSheet.create({
  site: mintType.body,
  link: { fontSize: 15, lineHeight: 22, fontWeight: '600', color: colors.greenVal },
});
