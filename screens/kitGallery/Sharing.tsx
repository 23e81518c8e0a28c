/*
 * Offers four buttons that try out the share helpers and the opening of outside addresses, with
 * long sample text. Each press goes straight to a helper, and the component keeps no state. The
 * last button passes an `intent:` address with a title of its own, for the case that can't be
 * opened.
 */
import { StyleSheet, View } from 'react-native';
import { Button, Section } from '@/member-frame/kit';
import { openOutside } from '@/member-frame/kit/openOutside';
import { askHowToShare, shareOnWhatsApp } from '@/member-frame/kit/share';
import { bvAlert } from '@/services/alert';
import { space } from '@/theme/tokens';
import { LONG } from './examples';

const LINK = 'https://www.example.com/play?ref=WANJIKU-KAMAU-2026';

export function Sharing() {
  // Keeps the link apart in `url`, so `message` has none. The WhatsApp button has only one string
  // to send and therefore joins text and link with a line break.
  const request = { title: LONG, message: `${LONG} on Brivano`, url: LINK };
  return (
    <Section title="Share and open outside">
      <View style={styles.stack}>
        <Button
          title="Share"
          icon="share-social-outline"
          variant="secondary"
          onPress={() => askHowToShare('Share this offer', () => bvAlert('To the chat'), request)}
        />
        <Button
          title="WhatsApp"
          icon="logo-whatsapp"
          color="#25D366"
          onPress={() => void shareOnWhatsApp(`${LONG}\n${LINK}`)}
        />
        <Button
          title="Call"
          icon="call-outline"
          variant="secondary"
          onPress={() => void openOutside('tel:+254 712 345 678')}
        />
        <Button
          title="What can't be opened"
          variant="secondary"
          onPress={() => void openOutside('intent://scan', { title: 'Could not open that' })}
        />
      </View>
    </Section>
  );
}

const styles = StyleSheet.create({ stack: { gap: space.sm } });
