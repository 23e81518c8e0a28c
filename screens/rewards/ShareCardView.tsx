/*
 * Turns a share token into the address of a card picture and shows it, with buttons to play or to
 * share that same address. An unusable token leads to the invalid-link page without any request
 * for a picture. Otherwise `WinCard` follows the image's own load and error events, which are the
 * only source of its state.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button, EmptyState, LoadingState } from '@/member-frame/kit';
import { usePageWidth } from '@/member-frame/kit/Column';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { openOutside } from '@/member-frame/kit/openOutside';
import { offerToShare } from '@/member-frame/kit/share';
import { RemoteImage } from '@/platform/RemoteImage';
import { PUBLIC_WEB_ORIGIN } from '@/platform/settings';
import { colors } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { text } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import { toPathSegment } from '@/utils/url';

type Props = Pick<ScreenProps, 'onBack' | 'params'>;

/** The picture of someone's quiz result, found by its share token. */
export default function ShareCardViewScreen({ onBack, params }: Props) {
  // A token of only dots would change the path.
  const token = text(params.token).replace(/^\.{1,2}$/, '');
  // Here `token` is empty for a missing token, "." or "..", while "..." passes. An empty token
  // also blanks the title and centres the page. The `key` gives each token a fresh `WinCard`, so
  // an error from one card can't carry over to the next.
  return (
    <MintPage title={token && 'Win Card'} backLabel="‹ Back" onBack={onBack} centred={!token}>
      {token ? (
        <WinCard key={token} path={`/share/card/image/${toPathSegment(token)}`} />
      ) : (
        <EmptyState
          emoji="🔗"
          title="Invalid Link"
          hint="This share link is missing or invalid."
          action={<PlayNow />}
        />
      )}
    </MintPage>
  );
}

const PlayNow = () => (
  <Button
    title="Play on Brivano"
    onPress={() => void openOutside(`${PUBLIC_WEB_ORIGIN}/challenges`)}
  />
);

function WinCard({ path }: { path: string }) {
  const [state, setState] = useState<'loading' | 'loaded' | 'error'>('loading');
  const pageWidth = usePageWidth();
  // Measured once, so the card keeps its size if the page width changes later. A page of 390 gives
  // 350, and one of 800 is capped at 500.
  const [width] = useState(() => Math.min(pageWidth - 40, 500));
  // This replaces the image as well, so there is no way back to 'loaded' without a remount.
  if (state === 'error') {
    return (
      <EmptyState
        emoji="😕"
        title="Card Not Found"
        hint="This win card may have expired or doesn't exist."
        action={<PlayNow />}
      />
    );
  }
  const share = () => {
    const url = PUBLIC_WEB_ORIGIN + path;
    const message = `Check out my Brivano score! 🏆\n${url}`;
    offerToShare({ message, url });
  };
  // The image has to be mounted while loading, since its `onLoad` is what ends that state; the
  // indicator is only added beside it. The fixed box, 350 by 420 for example, holds the space
  // before the picture arrives.
  return (
    <View style={styles.page}>
      <View aria-label="Win card" role="img" style={[styles.card, { width, height: width * 1.2 }]}>
        <RemoteImage
          source={{ uri: PUBLIC_WEB_ORIGIN + path }}
          fit="contain"
          onLoad={() => setState('loaded')}
          onError={() => setState('error')}
        />
        {state === 'loading' && <LoadingState />}
      </View>
      {state === 'loaded' && (
        <View style={styles.ways}>
          <Text style={styles.text}>🏆 Think you can beat this?</Text>
          <PlayNow />
          <Button title="Share" variant="secondary" onPress={share} />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { alignItems: 'center', gap: space.lg },
  card: { borderRadius: radius.md, overflow: 'hidden' },
  ways: { alignSelf: 'stretch', gap: 10 },
  text: { fontSize: 17, fontWeight: '700', textAlign: 'center', color: colors.text1 },
});
