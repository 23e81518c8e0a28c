/*
 * Shows the member's own account as a set of views and switches between them without leaving the
 * page. The profile comes from a cached load, is completed with details of the signed-in user, and
 * is handed to the current view with the functions for moving around. The phone's status is loaded
 * separately and may stay unknown. The width decides the layout: chips above one scrolling page on
 * a phone, and on wider screens columns that scroll on their own.
 */
import { useState } from 'react';
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { earnApi } from '@/member-frame/data/earn';
import { Async, Heading } from '@/member-frame/kit';
import { Chips } from '@/member-frame/kit/Chips';
import { usePageWidth } from '@/member-frame/kit/Column';
import { CountBadge } from '@/member-frame/kit/CountBadge';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { pullToRefresh } from '@/member-frame/kit/useAsync';
import { useCached } from '@/member-frame/kit/useCached';
import { useNewHeading } from '@/platform/tapRule';
import { useAuth } from '@/services/auth';
import { colors, HEADER_TOP, mintType } from '@/theme/colors';
import { bp } from '@/theme/tokens';
import type { Navigate } from '@/utils/routes';
import { emailIn } from './care/emailIn';
import { LinksView } from './own/LinksView';
import { readMe } from './own/me';
import { OwnView } from './own/OwnView';
import { PublicView } from './own/PublicView';
import { Sidebar } from './own/Sidebar';
import { VerifyView } from './own/VerifyView';
import { LISTED_VIEWS, type PublicTab, VIEWS, type ViewKey, type ViewProps } from './own/views';

/**
 * Picks the one field that this page needs from the earnings data. A failure here rejects just
 * this load and not the profile.
 */
const readPhoneVerified = async () => (await earnApi.get()).phoneVerified;

/** The member's own account, with links to the pages that change it. */
export default function ProfilePage({ onNavigate }: { onNavigate: Navigate }) {
  const { user } = useAuth();
  const load = useCached('own-profile', readMe, []);
  // Just the data is taken, so a pending or failed request leaves it undefined and the page still
  // appears. Views must treat undefined as unknown, not as unverified.
  const { data: isPhoneVerified } = useCached('own-phone', readPhoneVerified, []);
  const [view, showView] = useState<ViewKey>('profile');
  // Kept here and not in the public view, which unmounts when another view opens. That way the
  // member returns to the tab they left.
  const [tab, showTab] = useState<PublicTab>('overview');
  // The buttons that open and close this view disappear.
  useNewHeading(view === 'public' ? VIEWS.public.title : undefined);
  // Two thresholds give three layouts: below tablet width the chips, from there two columns with
  // the sidebar under the content, and from desktop width a third column for it.
  const width = usePageWidth();
  const isWide = width >= bp.tablet;
  // On a tablet, a third column would make the middle one narrower than on a phone.
  const hasSidebar = width >= bp.desktop;
  // The page itself scrolls just in the narrow layout. In the wide one the columns bring their own
  // scroll views, so a scrolling page around them would nest one scroll area in another.
  return (
    <MintPage
      scroll={!isWide}
      refresh={pullToRefresh(load)}
      bodyStyle={[styles.page, isWide && styles.whole]}
    >
      <Async load={load}>
        {(profile) => {
          // An empty name falls through as well as a missing one: first the profile's name, then
          // the signed-in user's, then "Member".
          const me = { ...profile, name: profile.name || user?.name || 'Member' };
          // Three possible sources are passed on, and emailIn chooses the address that the views
          // show.
          const email = emailIn(me.login, me.email, user?.email);
          // Both layouts spread this one object into CurrentView, so a view gets the same data and
          // functions whichever layout is in use.
          const props = {
            me,
            email,
            isPhoneVerified,
            isWide,
            go: onNavigate,
            showView,
            tab,
            showTab,
          };
          // Serves the chips and the column of tabs alike. The badge shows 1 on the verification
          // entry while the member is unverified; the phone's separate status doesn't count
          // towards it.
          const navItems = LISTED_VIEWS.map((key) => ({
            key,
            label: VIEWS[key].title,
            badge: key === 'verify' && !me.isVerified ? 1 : 0,
          }));
          // This layout renders no Sidebar.
          if (!isWide) {
            return (
              <>
                <Head view={view} />
                <Chips value={view} options={navItems} onChange={showView} />
                <CurrentView view={view} {...props} />
              </>
            );
          }
          // The sidebar is placed once: at the end of the middle column if there is no room for a
          // third, otherwise in a column of its own.
          return (
            <View style={styles.columns}>
              <View role="tablist" style={styles.nav}>
                {navItems.map(({ key, label, badge }) => (
                  <Pressable
                    key={key}
                    role="tab"
                    aria-selected={key === view}
                    onPress={() => showView(key)}
                    style={[styles.entry, key === view && styles.current]}
                  >
                    <Text style={styles.label}>{label}</Text>
                    <CountBadge count={badge} />
                  </Pressable>
                ))}
              </View>
              <ScrollView style={styles.middle}>
                <Head view={view} />
                <CurrentView view={view} {...props} />
                {!hasSidebar && <Sidebar me={me} go={onNavigate} />}
              </ScrollView>
              {hasSidebar && (
                <ScrollView style={styles.side}>
                  <Sidebar me={me} go={onNavigate} />
                </ScrollView>
              )}
            </View>
          );
        }}
      </Async>
    </MintPage>
  );
}

/**
 * Title and note come from the VIEWS table, so a new view needs an entry there.
 */
const Head = ({ view }: { view: ViewKey }) => (
  <View style={styles.head}>
    <Heading level={1} style={styles.title}>
      {VIEWS[view].title}
    </Heading>
    <Text style={styles.note}>{VIEWS[view].note}</Text>
  </View>
);

/**
 * Picks the component for the selected view. After the three checks the remaining keys all go to
 * LinksView, so a new key lands there unless it gets its own line above. LinksView needs just the
 * key and the navigation function.
 */
function CurrentView({ view, ...props }: ViewProps & { view: ViewKey }) {
  if (view === 'profile') return <OwnView {...props} />;
  if (view === 'public') return <PublicView {...props} />;
  if (view === 'verify') return <VerifyView {...props} />;
  return <LinksView view={view} go={props.go} />;
}

/**
 * The side columns have fixed widths of 248 and 340, and the middle one takes what is left, up to
 * 960.
 */
const styles = StyleSheet.create({
  page: { paddingTop: HEADER_TOP },
  // Each column scrolls separately.
  whole: { paddingBottom: 0 },
  columns: { flex: 1, flexDirection: 'row', gap: 24 },
  nav: { width: 248, gap: 4 },
  entry: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    minHeight: 44,
    paddingHorizontal: 14,
    borderRadius: 10,
  },
  current: { backgroundColor: colors.greenBg },
  label: { fontSize: 15, fontWeight: '600', color: colors.text1 },
  middle: { flex: 1, maxWidth: 960 },
  side: { flexGrow: 0, width: 340 },
  head: { gap: 4, marginBottom: 16 },
  title: { fontSize: 24, fontWeight: '800', color: colors.text1 },
  note: mintType.body,
});
