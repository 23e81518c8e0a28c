/*
 * Shows one web address inside the app, under a bar with a back button. `SitePage` reports how the
 * loading went, and these reports move a single state that decides what is on the screen. The
 * loading sign lies over the page, while an error takes its place. Links that the page reports
 * through `onOtherLink` go to `openOutside`.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { ErrorState, Heading, LoadingState, Screen } from '@/member-frame/kit';
import { openOutside } from '@/member-frame/kit/openOutside';
import { Mint } from '@/member-frame/kit/palette';
import { SitePage } from '@/platform/SitePage';
import { colors, mintType } from '@/theme/colors';

interface WebPageProps {
  title: string;
  url: string;
  onBack: () => void;
}

/** A page of the public website. */
export default function WebPage({ title, url, onBack }: WebPageProps) {
  // The page must be mounted during 'loading' too, since its own callbacks end that state.
  // 'failed' unmounts it, so going back to 'loading' mounts a new one, which starts afresh.
  const [state, setState] = useState<'loading' | 'shown' | 'failed'>('loading');
  return (
    <Mint>
      <Screen
        title={title}
        head={<Bar title={title} onBack={onBack} />}
        scroll={false}
        bodyStyle={styles.body}
      >
        {state === 'failed' ? (
          <View style={styles.instead}>
            <ErrorState
              icon="cloud-offline-outline"
              title="This page could not be loaded"
              text="Check your internet and try again."
              onRetry={() => setState('loading')}
            />
          </View>
        ) : (
          <SitePage
            title={title}
            url={url}
            onLoad={() => setState('shown')}
            onFail={() => setState('failed')}
            onOtherLink={(address) => void openOutside(address)}
          />
        )}
        {state === 'loading' && (
          <View style={[StyleSheet.absoluteFill, styles.instead]}>
            <LoadingState />
          </View>
        )}
      </Screen>
    </Mint>
  );
}

/**
 * The empty view on the right is as wide as the back button, which keeps the title in the middle
 * of the bar. Large system fonts are capped here: the 15 point "Back" grows to 18 at most.
 */
function Bar({ title, onBack }: Pick<WebPageProps, 'title' | 'onBack'>) {
  return (
    <View style={styles.bar}>
      <Pressable role="button" onPress={onBack} style={styles.side}>
        <Text numberOfLines={1} maxFontSizeMultiplier={1.2} style={styles.back}>
          ← Back
        </Text>
      </Pressable>
      <Heading level={1} numberOfLines={2} maxFontSizeMultiplier={1.2} style={styles.title}>
        {title}
      </Heading>
      <View style={styles.side} />
    </View>
  );
}

/**
 * `body` drops the padding so that the page reaches the edges. `instead` has its own background,
 * as it also lies over the page while that loads.
 */
const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 52,
    paddingHorizontal: 16,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colors.border,
    backgroundColor: colors.bg1,
  },
  side: { width: 76, minHeight: 44, justifyContent: 'center' },
  back: { fontSize: 15, fontWeight: '700', color: colors.greenVal },
  title: { ...mintType.h3, flex: 1, textAlign: 'center' },
  body: { padding: 0, paddingBottom: 0 },
  instead: { justifyContent: 'center', paddingHorizontal: 20, backgroundColor: colors.bg0 },
});
