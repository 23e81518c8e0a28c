import type { ReactNode, Ref } from 'react';
import { type ScrollView, StyleSheet, Text } from 'react-native';
import { Heading, Screen } from '@/member-frame/kit';
import { Mint } from '@/member-frame/kit/palette';
import type { Pull } from '@/member-frame/kit/useAsync';
import { colors } from '@/theme/colors';
import { BackRow } from './BackRow';

interface AccountPageProps {
  title: string;
  /** Shown below the title. */
  lead?: string;
  /** Marks a page whose actions can't be undone. */
  danger?: boolean;
  onBack: () => void;
  backLabel?: string;
  refresh?: Pull;
  /** Stays at the bottom while the page scrolls. */
  footer?: ReactNode;
  scrollRef?: Ref<ScrollView>;
  children?: ReactNode;
}

/** The frame of the pages that the settings open. */
export function AccountPage(props: AccountPageProps) {
  const { title, lead, danger, onBack, backLabel, children, ...screenProps } = props;
  return (
    <Mint>
      <Screen
        {...screenProps}
        title={title}
        head={<BackRow onBack={onBack} label={backLabel} />}
        bodyStyle={!screenProps.refresh?.outdated && styles.page}
      >
        <Heading level={1} style={[styles.title, danger && styles.danger]}>
          {title}
        </Heading>
        <Text style={styles.lead}>{lead}</Text>
        {children}
      </Screen>
    </Mint>
  );
}

const styles = StyleSheet.create({
  page: { paddingTop: 4 },
  title: { fontSize: 25, fontWeight: '800', color: colors.text1 },
  danger: { color: colors.red },
  lead: { marginTop: 4, marginBottom: 16, fontSize: 15, lineHeight: 21, color: colors.text2 },
});
