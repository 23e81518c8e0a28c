import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useTitleBack } from '@/member-frame/kit/BackArrow';
import { Heading } from '@/member-frame/kit/Heading';
import { useHasRoom } from '@/member-frame/kit/metrics';
import { Mint } from '@/member-frame/kit/palette';
import { type PageProps, Screen } from '@/member-frame/kit/Screen';
import { HEADER_TOP, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { Back, withoutArrow } from './Back';

interface HeadProps {
  /** "" if the page begins with its own large title. */
  title?: string;
  /** Shown under the title. In very large text, it scrolls with the body. */
  subtitle?: string;
  onBack?: () => void;
  /**
   * Shown beside the back arrow. Without a `title`, this is the title, unless it begins with
   * "Back".
   */
  backLabel?: string;
  right?: ReactNode;
}

interface MintPageProps extends HeadProps, PageProps {
  /** Like `subtitle`, for longer texts. It scrolls with the body to leave room for it. */
  description?: string;
}

/** The frame of a mint page. All kit components inside it use the mint palette. */
export function MintPage(props: MintPageProps) {
  const { subtitle, right, description, children, ...page } = props;
  const hasRoom = useHasRoom(250);
  const isSubtitleFixed = hasRoom || page.scroll === false;
  const firstLine = description ?? (isSubtitleFixed ? undefined : subtitle);
  const backLabel = withoutArrow(props.backLabel ?? '');
  const title = props.title ?? (backLabel.startsWith('Back') ? '' : backLabel);
  const onBack = useTitleBack(title, props.onBack);
  const hasHead = title || onBack || right;
  const head = hasHead && (
    <Head
      title={title}
      subtitle={isSubtitleFixed ? subtitle : undefined}
      onBack={onBack}
      backLabel={backLabel}
      right={right}
    />
  );
  return (
    <Mint>
      <Screen {...page} title={title || undefined} head={head || undefined}>
        {firstLine && (
          <Text style={[styles.line, styles.about, !page.refresh?.outdated && styles.close]}>
            {firstLine}
          </Text>
        )}
        {children}
      </Screen>
    </Mint>
  );
}

function Head({ title, subtitle, onBack, backLabel = '', right }: HeadProps) {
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
      {subtitle && <Text style={styles.line}>{subtitle}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  head: { paddingTop: HEADER_TOP, paddingHorizontal: space.lg },
  // Moves the buttons at the right below the title if it would have to break its words.
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    alignContent: 'center',
    gap: space.xs,
    minHeight: 44,
  },
  // The back label is above the title. Beside it, the two would read as one.
  above: { width: '100%', marginBottom: -8 },
  // With `flexShrink`, phones would never move the buttons.
  grow: { flexGrow: 1, flexBasis: 130 },
  title: mintType.h1,
  line: { ...mintType.body, marginTop: 2 },
  about: { marginBottom: space.md },
  close: { marginTop: -space.md },
});
