/*
 * Shows whole screens and the states a load can be in, side by side in a grid. The handlers are
 * empty, so going back or trying again changes nothing. `Frame`, which holds each sample screen
 * here, is also used by other sections that need to show a page within a page.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import {
  Badge,
  Button,
  Card,
  ComingSoon,
  EmptyState,
  ErrorState,
  LoadingState,
  ResponsiveGrid,
  Screen,
  Section,
} from '@/member-frame/kit';
import { c, space, type } from '@/theme/tokens';
import { LONG } from './examples';

export function Pages() {
  return (
    <>
      <LoadStates />
      <Screens />
    </>
  );
}

/**
 * The error state is given a code, not a sentence, so the wording comes from the component. The
 * loading state has a label here and none in `Screens`, which shows both forms.
 */
function LoadStates() {
  return (
    <Section title="States of a load">
      <ResponsiveGrid>
        <Card>
          <LoadingState label="Loading offers…" />
        </Card>
        <Card>
          <ErrorState code="rate_limit_exceeded" onRetry={() => {}} />
        </Card>
        <Card>
          <EmptyState
            icon="cart-outline"
            title="Your cart is empty"
            hint="What you add from a shop waits here until you pay."
            action={<Button title="Find shops" />}
          />
        </Card>
      </ResponsiveGrid>
    </Section>
  );
}

function Screens() {
  return (
    <Section title="Screen">
      <ResponsiveGrid>
        <Frame>
          <Screen title={LONG} onBack={() => {}} right={<Badge label="New" tone="red" />}>
            <Text style={type.body}>A long title makes room for what is next to it.</Text>
          </Screen>
        </Frame>
        <Frame>
          <Screen onBack={() => {}} scroll={false}>
            <LoadingState />
          </Screen>
        </Frame>
        <Frame>
          <ComingSoon title="Talent search" onBack={() => {}} />
        </Frame>
      </ResponsiveGrid>
    </Section>
  );
}

/**
 * Gives a screen a bounded space inside the scrolling gallery. A list that scrolls by itself needs
 * a limit to its height, and whatever does not fit is clipped so that it cannot cover the next
 * sample.
 */
export function Frame({ children }: { children: ReactNode }) {
  return <View style={styles.frame}>{children}</View>;
}

const styles = StyleSheet.create({
  frame: {
    height: 380,
    marginBottom: space.md,
    borderWidth: 1,
    borderColor: c.border,
    overflow: 'hidden',
  },
});
