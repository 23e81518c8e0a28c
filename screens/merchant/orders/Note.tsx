import { Text } from 'react-native';
import { Card, Section } from '@/member-frame/kit';
import { type } from '@/theme/tokens';
import { withoutGaps } from '@/utils/gaps';

/** What the customer asks the shop, such as to leave out what they are allergic to. */
export function Note({ text }: { text: string }) {
  if (!text) return null;
  return (
    <Section cards title="Customer note">
      <Card tone="warn">
        <Text style={type.body}>{withoutGaps(text)}</Text>
      </Card>
    </Section>
  );
}
