/*
 * Shows cards for settings that are changed on other pages. The texts and routes stand in one
 * table, sorted by view, and `LinksView` renders the entries of the view it is given. A press on a
 * button passes the card's route to `go`, so this code changes no setting itself.
 */
import { StyleSheet, Text } from 'react-native';
import { Button, Card, Heading } from '@/member-frame/kit';
import { mintType } from '@/theme/colors';
import type { ViewKey, ViewProps } from './views';

/**
 * The title is also the React key, so it must be unique within a view.
 */
interface LinkCard {
  title: string;
  text: string;
  /**
   * Goes together with `to`: a button appears only if both are set. Cards with neither just
   * inform, such as "Never public".
   */
  button?: string;
  /**
   * Listing the routes lets the compiler reject a misspelt one in the table below.
   */
  to?:
    | 'notification-prefs'
    | 'change-password'
    | 'sessions'
    | 'danger-zone'
    | 'linked-accounts'
    | 'privacy-prefs';
  /**
   * Changes only the look, of both the card and its button. It adds no question before `go` is
   * called.
   */
  isDanger?: boolean;
}

/**
 * Not each view needs an entry: for one without, the lookup gives undefined and no cards are made.
 * Cards appear in the order of their list. Closing the account and taking a break share the route
 * 'danger-zone', so a change to that page concerns both.
 */
const LINK_CARDS: Partial<Record<ViewKey, readonly LinkCard[]>> = {
  notif: [
    {
      title: 'Notification settings',
      text: 'Choose your notifications, and how you get them.',
      button: 'Choose',
      to: 'notification-prefs',
    },
  ],
  security: [
    {
      title: 'Password',
      text: 'Choose a new one, and sign out your other devices.',
      button: 'Change',
      to: 'change-password',
    },
    {
      title: 'Where you are signed in',
      text: 'See every device where you are signed in, and sign out those you don’t know.',
      button: 'See devices',
      to: 'sessions',
    },
    {
      title: 'Close this account',
      text: 'Withdraw your cash balance first — closing does not trigger a payout, and diamonds and gold are not redeemable after closure.',
      button: 'Request closure',
      to: 'danger-zone',
      isDanger: true,
    },
  ],
  limits: [
    {
      title: 'Take a break',
      text: 'Locks paid entries for a fixed period. Your wallet, tasks and withdrawals keep working — this only stops you staking money on rounds.',
      button: 'Choose a period',
      to: 'danger-zone',
    },
  ],
  linked: [
    {
      title: 'Sign-in methods',
      text: 'See which services you can sign in with, and link others.',
      button: 'See services',
      to: 'linked-accounts',
    },
    {
      title: 'One account per person',
      text: 'Linking a service that already belongs to another Brivano account will fail rather than merge. If you have two accounts, contact support before withdrawing from either.',
    },
  ],
  privacy: [
    {
      title: 'Talent pool',
      text: 'Whether clients can find you before you apply, and what your page shows them.',
      button: 'Choose',
      to: 'privacy-prefs',
    },
    {
      title: 'Never public',
      text: 'Wallet balances, transaction history, identity documents, phone number, email address and home address are never shown on your public profile or in the talent pool.',
    },
  ],
};

/** Cards with links to the pages where the member can change these settings. */
export const LinksView = ({ view, go }: Pick<ViewProps, 'go'> & { view: ViewKey }) =>
  LINK_CARDS[view]?.map(({ title, text, button, to, isDanger }) => (
    <Card key={title} tone={isDanger ? 'bad' : undefined} style={styles.card}>
      <Heading style={styles.title}>{title}</Heading>
      <Text style={styles.text}>{text}</Text>
      {button && to && (
        <Button title={button} variant={isDanger ? 'danger' : 'secondary'} onPress={() => go(to)} />
      )}
    </Card>
  ));

/**
 * `gap` spaces the heading, text and button within a card, so a card without a button leaves no
 * empty room at its end.
 */
const styles = StyleSheet.create({
  card: { gap: 10 },
  title: mintType.h3,
  text: mintType.body,
});
