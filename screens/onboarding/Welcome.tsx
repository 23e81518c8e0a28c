import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { Icon } from '../../platform/Icon';
import { c, radius } from '../../theme/tokens';
import { BigButton } from './parts/BigButton';
import { Wordmark } from './parts/Masthead';

interface WelcomeProps {
  onGetStarted: () => void;
  onLogin: () => void;
  onEvents: () => void;
  onOffers: () => void;
}

/** The first page of a visitor. */
export default function V1Welcome({ onGetStarted, onLogin }: WelcomeProps) {
  return (
    <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={styles.page}>
      <View style={styles.top}>
        <Wordmark />
        <Pressable
          accessibilityRole="button"
          accessibilityLabel="Log in"
          style={styles.pill}
          onPress={onLogin}
        >
          <Text style={styles.pillText}>Log in</Text>
        </Pressable>
      </View>
      <Text style={styles.title} accessibilityRole="header">
        {'Chat free. Meet people.\n'}
        <Text style={styles.green}>Join the community.</Text>
      </Text>
      <View style={styles.actions}>
        <BigButton
          title="Join free"
          accessibilityLabel="Join Brivano free"
          after={<Icon name="arrow-forward" size={18} color={c.white} />}
          onPress={onGetStarted}
          style={styles.action}
        />
        <BigButton title="Log in" outlined onPress={onLogin} style={styles.action} />
      </View>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { width: '100%', maxWidth: 640, alignSelf: 'center', padding: 18 },
  top: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  pill: {
    minHeight: 44,
    paddingHorizontal: 18,
    justifyContent: 'center',
    borderWidth: 1.5,
    borderColor: c.green,
    borderRadius: radius.pill,
  },
  pillText: { fontSize: 14, fontWeight: '700', color: c.greenDark },
  title: { marginTop: 20, fontSize: 27, lineHeight: 34, fontWeight: '800', color: c.text },
  green: { color: c.green },
  actions: { flexDirection: 'row', gap: 10, marginTop: 18 },
  action: { flex: 1 },
});
