/*
 * Lists industries as cards that unfold to show a description, skills and a button. The list is
 * read through the cache with no dependencies. The screen holds the id of the open card, and the
 * cards keep no state of their own: they get isOpen and report taps through callbacks. Opening one
 * card therefore closes the one before it.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { anyId, listOf, numberFrom, recordOf, textFrom, texts } from '@/api/fields';
import { Button, Card, Row } from '@/member-frame/kit';
import { List } from '@/member-frame/kit/List';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useCached } from '@/member-frame/kit/useCached';
import { mintType } from '@/theme/colors';
import { formatWhole } from '@/utils/currency';
import { requireSuccessOr } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { badgeIn, colorOf } from './parts/tint';

/**
 * An industry without an icon gets the office building. The colour has no default here because
 * colorOf handles the raw text later, in the card.
 */
const toIndustry = recordOf({
  id: anyId('id'),
  name: textFrom('name'),
  icon: textFrom('icon', '🏢'),
  color: textFrom('color'),
  description: textFrom('description'),
  specializationCount: numberFrom('specialization_count'),
  skills: texts('skill_categories'),
});

type Industry = ReturnType<typeof toIndustry>;

/**
 * The reply wraps the list in an object. readIndustries takes the list out, so load.data can serve
 * directly as the rows.
 */
const toIndustries = recordOf({ industries: listOf('industries', toIndustry) });

const readIndustries = async () =>
  toIndustries(requireSuccessOr(await api.getIndustries(), 'Failed to load')).industries;

export default function IndustriesScreen({
  onNavigate,
  onBack,
}: Pick<ScreenProps, 'onNavigate' | 'onBack'>) {
  const load = useCached('industries', readIndustries, []);
  // Undefined means that no card is open, as on the first render. With 3 open, a tap on 5 stores 5
  // and closes 3, and a second tap on 5 stores undefined again.
  const [openId, setOpenId] = useState<Industry['id']>();
  return (
    <MintPage
      title="Industry Knowledge Maps"
      subtitle="Explore skills and quizzes organized by industry"
      onBack={onBack}
      scroll={false}
    >
      <List
        load={load}
        rows={load.data}
        keyOf={({ id }, index) => id || index}
        loadingText="Loading industries..."
        failure={{ retryTitle: 'Try Again' }}
        empty={{ emoji: '🏢', title: 'No industries available', hint: 'Check back later' }}
      >
        {(industry) => (
          <IndustryCard
            industry={industry}
            isOpen={openId === industry.id}
            onToggle={() => setOpenId(openId === industry.id ? undefined : industry.id)}
            onExplore={() => onNavigate('explore')}
          />
        )}
      </List>
    </MintPage>
  );
}

/**
 * The card can't open itself. It asks through onToggle and changes when isOpen comes back
 * different.
 */
interface IndustryCardProps {
  industry: Industry;
  isOpen: boolean;
  onToggle: () => void;
  onExplore: () => void;
}

function IndustryCard({ industry, isOpen, onToggle, onExplore }: IndustryCardProps) {
  const { name, icon, description, specializationCount, skills } = industry;
  // The card appends two hex digits of opacity to this colour, so it has to be in six-digit hex
  // form. "#112233" with 60 becomes "#11223360", about 38% opaque, and 18 gives about 9%. A colour
  // name or an rgb() value would make the result invalid.
  const color = colorOf(industry.color);
  // The arrow is hidden from screen readers because aria-expanded already tells them the state.
  // The body is mounted only while the card is open. Skills use their own text as the key, which
  // relies on the names being distinct within an industry.
  return (
    <Card style={isOpen && { borderWidth: 1, borderColor: `${color}60` }}>
      <Pressable role="button" aria-expanded={isOpen} style={styles.head} onPress={onToggle}>
        <View aria-hidden style={[styles.tile, { backgroundColor: `${color}18` }]}>
          <Text allowFontScaling={false} style={styles.icon}>
            {icon}
          </Text>
        </View>
        <View style={styles.words}>
          <Text style={styles.name}>{name}</Text>
          <Text style={styles.text}>{`${formatWhole(specializationCount)} specializations`}</Text>
        </View>
        <Text aria-hidden style={styles.text}>
          {isOpen ? '▲' : '▼'}
        </Text>
      </Pressable>
      {isOpen && (
        <View style={styles.body}>
          {description !== '' && <Text style={styles.text}>{description}</Text>}
          {skills.length > 0 && (
            <Row style={styles.skills}>
              {skills.map((skill) => (
                <Text key={skill} style={[styles.skill, badgeIn(color, '12', '50')]}>
                  {skill}
                </Text>
              ))}
            </Row>
          )}
          <Button title={`Explore ${name}`} color={color} onPress={onExplore} />
        </View>
      )}
    </Card>
  );
}

/**
 * The skill radius is far more than half the badge's height, which gives fully round ends whatever
 * the text size.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 48 },
  tile: {
    width: 48,
    height: 48,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 13,
  },
  icon: { fontSize: 24 },
  words: { flex: 1 },
  name: mintType.name,
  text: mintType.body,
  body: { gap: 12, marginTop: 12 },
  skills: { flexWrap: 'wrap', gap: 8 },
  skill: {
    paddingHorizontal: 10,
    paddingVertical: 5,
    borderWidth: 1,
    borderRadius: 999,
    fontSize: 13,
    fontWeight: '600',
  },
});
