/*
 * Turns the HTML of a lesson into native text and views. toBlocks parses it into a flat list of
 * blocks, TextBlock picks the layout for each kind, and Runs draws text that can be partly bold.
 * Nothing here reads HTML itself, so support for a new tag starts in the parser.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Heading } from '@/member-frame/kit/Heading';
import { c } from '@/theme/tokens';
import { type Block, type Run, toBlocks } from './lessonText';

/** Renders the HTML of a written lesson. For an unknown tag, it only shows the text inside. */
export function RichText({ html }: { html: string }) {
  return toBlocks(html).map((block, index) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: a text doesn't change its order
    <TextBlock key={index} block={block} />
  ));
}

/**
 * Covers every kind of Block. A new kind needs its own case here, or its content would not be
 * drawn.
 */
function TextBlock({ block }: { block: Block }) {
  switch (block.kind) {
    case 'h2':
    case 'h3':
      return (
        <Heading level={block.kind === 'h2' ? 2 : 3} style={styles[block.kind]}>
          {block.text}
        </Heading>
      );
    case 'p':
      return <Runs runs={block.runs} style={styles.gap} />;
    // The gap and the green line sit on the View, so the runs inside get no margin of their own.
    case 'blockquote':
      return (
        <View style={styles.quote}>
          <Runs runs={block.runs} />
        </View>
      );
    case 'ul':
    // Numbers come from the position in the list and start at 1, so the third item gets "3.". The
    // text fills the rest of the row, which keeps wrapped lines beside the marker instead of below
    // it.
    case 'ol':
      return (
        <View style={styles.list}>
          {block.items.map((runs, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: as above
            <View key={index} style={styles.item}>
              <Text style={styles.marker}>{block.kind === 'ol' ? `${index + 1}.` : '•'}</Text>
              <Runs runs={runs} style={styles.fill} />
            </View>
          ))}
        </View>
      );
    // Cells in a row share its width equally. Columns line up because rows with the same number of
    // cells split the same width; a row with fewer cells gets wider ones. The first row has no
    // line above it, as the table's border is already there.
    case 'table':
      return (
        <View style={styles.table}>
          {block.rows.map((row, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: as above
            <View key={index} style={[styles.row, index > 0 && styles.line]}>
              {row.map(({ text, isHead }, index) => (
                // biome-ignore lint/suspicious/noArrayIndexKey: as above
                <Text key={index} style={[styles.cell, isHead && styles.head]}>
                  {text}
                </Text>
              ))}
            </View>
          ))}
        </View>
      );
  }
}

/**
 * The runs are nested in one outer Text, so they flow and wrap as one paragraph. Separate views
 * would put each bold word in a box of its own. A run of "\n" breaks the line.
 */
function Runs({ runs, style }: { runs: Run[]; style?: object }) {
  return (
    <Text style={[styles.text, style]}>
      {runs.map(({ text, bold }, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: as above
        <Text key={index} style={bold && styles.bold}>
          {text}
        </Text>
      ))}
    </Text>
  );
}

/**
 * The space below paragraphs, quotes, lists and tables, shared to keep them evenly apart.
 */
const GAP = 14;

const styles = StyleSheet.create({
  h2: { marginBottom: 8, fontSize: 17, fontWeight: '700', color: c.text },
  h3: { marginBottom: 6, fontSize: 15, fontWeight: '700', color: c.text },
  text: { fontSize: 14, lineHeight: 22, color: c.text },
  bold: { fontWeight: '700' },
  gap: { marginBottom: GAP },
  quote: {
    marginBottom: GAP,
    paddingLeft: 12,
    borderLeftWidth: 3,
    borderLeftColor: c.green,
  },
  list: { gap: 6, marginBottom: GAP },
  item: { flexDirection: 'row', gap: 8 },
  marker: { minWidth: 16, fontSize: 14, lineHeight: 22, fontWeight: '700', color: c.green },
  fill: { flex: 1 },
  table: { marginBottom: GAP, borderWidth: 1, borderColor: c.border, borderRadius: 8 },
  row: { flexDirection: 'row' },
  line: { borderTopWidth: 1, borderTopColor: c.border },
  cell: { flex: 1, padding: 8, fontSize: 13, lineHeight: 19, color: c.muted },
  head: { fontWeight: '700', color: c.text },
});
