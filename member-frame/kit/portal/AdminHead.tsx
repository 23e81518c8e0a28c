import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Heading } from '@/member-frame/kit/Heading';
import { c, space, type } from '@/theme/tokens';
import { Eyebrow } from './Eyebrow';

interface HeadProps {
  /** Undefined if the page has its own large title. */
  title?: string;
  sub?: string;
  action?: ReactNode;
}

/** The header of a page in the admin console. */
export const AdminHead = (props: HeadProps) => (
  <PortalHead portal="ADMIN CONSOLE" size={28} {...props} />
);

/** The header of a page on which merchants manage their shop. */
export const MerchantHead = (props: HeadProps) => (
  <PortalHead portal="MERCHANT" size={26} {...props} />
);

function PortalHead(props: HeadProps & { portal: string; size: number }) {
  const { portal, size, title, sub, action } = props;
  return (
    <View style={styles.head}>
      <Eyebrow text={portal} />
      <View style={styles.row}>
        <View style={styles.words}>
          {title && (
            <Heading
              level={1}
              maxFontSizeMultiplier={1.2}
              style={[styles.title, { fontSize: size }]}
            >
              {title}
            </Heading>
          )}
          {sub && <Text style={type.small}>{sub}</Text>}
        </View>
        {action}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  head: { gap: space.sm, marginBottom: space.md },
  // In large type, the action moves below the words instead of breaking them.
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start', gap: space.md },
  // With `flexShrink`, phones would never move the action.
  words: { flexGrow: 1, flexBasis: 150 },
  title: { fontWeight: '800', color: c.text },
});
