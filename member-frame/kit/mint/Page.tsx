import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { colors, HEADER_TOP } from '../../../theme/colors';
import { space } from '../../../theme/tokens';
import { Heading } from '../Heading';
import { Mint } from '../palette';
import { type PageProps, Screen } from '../Screen';
import { Back, withoutPointer } from './Back';

interface HeadProps {
  /** "" where the page begins with large words of its own. */
  title?: string;
  /** Stands under the title. */
  line?: string;
  onBack?: () => void;
  /** Stands beside the arrow back. Without a title it is the title, unless it says "Back". */
  backLabel?: string;
  right?: ReactNode;
}

interface MintPageProps extends HeadProps, PageProps {
  /** As `line`, for several: they leave with the body to make room for it. */
  about?: string;
}

/** The frame of a mint page. Every piece of the kit inside it takes that palette. */
export function Page(props: MintPageProps) {
  const { line, onBack, right, about, children, ...page } = props;
  const backLabel = withoutPointer(props.backLabel ?? '');
  const title = props.title ?? (backLabel.startsWith('Back') ? '' : backLabel);
  const headed = title || onBack || right;
  const head = headed && <Head {...{ title, line, onBack, backLabel, right }} />;
  return (
    <Mint>
      <Screen {...page} title={title || undefined} head={head || undefined}>
        {about && <Text style={[styles.line, styles.about]}>{about}</Text>}
        {children}
      </Screen>
    </Mint>
  );
}

function Head({ title, line, onBack, backLabel = '', right }: HeadProps) {
  const isTitle = title === backLabel;
  const back = onBack && <Back label={isTitle ? '' : backLabel} onPress={onBack} />;
  return (
    <View style={styles.head}>
      <View style={styles.row}>
        {title && backLabel && !isTitle ? <View style={styles.above}>{back}</View> : back}
        {title && (
          <Heading
            level={1}
            onPress={isTitle ? onBack : undefined}
            numberOfLines={3}
            maxFontSizeMultiplier={1.2}
            style={[styles.title, styles.grow]}
          >
            {title}
          </Heading>
        )}
        {right && <View>{right}</View>}
      </View>
      {line && <Text style={styles.line}>{line}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  head: { paddingTop: HEADER_TOP, paddingHorizontal: space.lg },
  // What stands at the right goes below a title that it would break.
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    alignContent: 'center',
    gap: space.xs,
    minHeight: 44,
  },
  // Words beside a title would read as its beginning.
  above: { width: '100%', marginBottom: -8 },
  grow: { flexGrow: 1, flexShrink: 1, flexBasis: 130 },
  title: { fontSize: 22, fontWeight: '800', color: colors.text1 },
  line: { marginTop: 2, fontSize: 14, lineHeight: 20, color: colors.text2 },
  about: { marginTop: -space.md, marginBottom: space.md },
});
