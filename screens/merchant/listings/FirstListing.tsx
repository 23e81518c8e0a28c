/*
 * Guides a shop without listings to its first one, with a start card, a choice between product and
 * service, a tip and a short checklist. Nothing is created or saved here: the three ways to begin
 * all navigate to `merchant-listing-new`. The checklist is only text to read, and its ticks don't
 * reflect any progress.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card, Heading } from '@/member-frame/kit';
import { Icon, type IconName } from '@/platform/Icon';
import { IconDisc, PartHeading, Tip } from '@/screens/merchant/kit';
import { c, type } from '@/theme/tokens';
import type { Navigate } from '@/utils/routes';

/**
 * Each text is also the React key of its row, so two entries must not be the same.
 */
const CHECKS = [
  'Use clear, well-lit photos',
  'Add an accurate price',
  'Keep stock or availability updated',
];

/** For a shop that sells nothing yet. */
export function FirstListing({ onNavigate }: { onNavigate: Navigate }) {
  return (
    <>
      <Card tone="good" style={styles.start}>
        <IconDisc icon="add" background={c.greenCircle} />
        <Heading level={1} style={type.h2}>
          Create your first listing
        </Heading>
        <Text style={styles.centred}>
          Add a product or service with photos, pricing and availability.
        </Text>
        <Button
          title="Create listing"
          onPress={() => onNavigate('merchant-listing-new')}
          style={styles.wide}
        />
        <Text style={type.small}>It only takes a few minutes</Text>
      </Card>
      <PartHeading text="What can you list?" />
      <View style={styles.kinds}>
        <TypeCard
          icon="cube-outline"
          title="Product"
          sub="Food, goods and physical items"
          onPress={() => onNavigate('merchant-listing-new', { type: 'product' })}
        />
        <TypeCard
          icon="construct-outline"
          title="Service"
          sub="Appointments and services"
          onPress={() => onNavigate('merchant-listing-new', { type: 'service' })}
        />
      </View>
      <Tip text="Start with your 3 most popular items so customers understand what you sell." />
      <PartHeading text="Before you publish" />
      <Card>
        {CHECKS.map((check) => (
          <View key={check} style={styles.check}>
            <Icon name="checkmark-circle" size={20} color={c.green} />
            <Text style={styles.checkText}>{check}</Text>
          </View>
        ))}
      </Card>
    </>
  );
}

interface TypeCardProps {
  icon: IconName;
  title: string;
  sub: string;
  onPress: () => void;
}

/**
 * The whole card is the button, so title and sub are joined into one label, such as "Service.
 * Appointments and services". It has no navigation of its own and relies on the handler it is
 * given.
 */
function TypeCard({ icon, title, sub, onPress }: TypeCardProps) {
  return (
    <Card onPress={onPress} accessibilityLabel={`${title}. ${sub}`} style={styles.kind}>
      <IconDisc icon={icon} />
      <Text style={type.h3}>{title}</Text>
      <Text style={type.small}>{sub}</Text>
    </Card>
  );
}

/**
 * `flex: 1` on `kind` gives both cards the same width, whatever the length of their texts.
 */
const styles = StyleSheet.create({
  start: { alignItems: 'center', gap: 8, paddingVertical: 20 },
  centred: { ...type.body, textAlign: 'center' },
  wide: { alignSelf: 'stretch', marginTop: 6 },
  kinds: { flexDirection: 'row', gap: 12 },
  kind: { flex: 1, gap: 6 },
  check: { flexDirection: 'row', alignItems: 'center', gap: 10, paddingVertical: 6 },
  checkText: { ...type.body, flex: 1 },
});
