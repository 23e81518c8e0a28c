/*
 * Draws a team's emblem on a rounded tile that scales with size: at 44, the corner radius is 11
 * and the font size 22.
 */
import { StyleSheet, Text, View } from 'react-native';
import { emblemOf, type Team } from '@/member-frame/data/teams';
import { colors } from '@/theme/colors';

/**
 * The font ignores the system's text scaling, so the emblem doesn't outgrow its tile.
 */
export function Emblem({ team, size = 44 }: { team: Pick<Team, 'icon' | 'color'>; size?: number }) {
  const { color = colors.purpleSub } = team;
  return (
    <View
      aria-hidden
      style={[
        styles.tile,
        { width: size, height: size, borderRadius: size / 4, backgroundColor: color },
      ]}
    >
      <Text allowFontScaling={false} style={{ fontSize: size / 2 }}>
        {emblemOf(team)}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({ tile: { alignItems: 'center', justifyContent: 'center' } });
