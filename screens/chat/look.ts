import type { TextStyle } from 'react-native';

/** Text styles and sizes that the list of chats shares with the chats. */

const text = (fontSize: number, fontWeight: TextStyle['fontWeight'], lineHeight?: number) => ({
  fontSize,
  fontWeight,
  ...(lineHeight && { lineHeight }),
});

export const T = {
  pageTitle: text(30, '700'),
  pageSubtitle: text(14, '400'),
  actionLabel: text(15, '600'),
  searchText: text(15, '400'),
  filterLabel: text(14, '600'),
  sectionTitle: text(18, '600'),
  profileLabel: text(12.5, '500'),
  conversationName: text(16, '600'),
  conversationNameUnread: text(16, '700'),
  conversationPreview: text(14, '400'),
  conversationPreviewUnread: text(14, '500'),
  contactName: text(18, '600'),
  contactStatus: text(13, '400'),
  chipLabel: text(13, '600'),
  messageText: text(16, '400', 22),
  composerText: text(15, '400', 20),
  timestamp: text(11.5, '400'),
  listTimestamp: text(12, '500'),
  badgeText: text(11.5, '600'),
} as const;

export const METRICS = {
  rowMinHeight: 72,
  rowAvatar: 50,
  screenPadding: 16,
  avatarGap: 12,
  touchTarget: 44,
  messagePadH: 12,
  messagePadV: 8,
  messageRadius: 18,
  messageMaxWidth: '82%',
} as const;
