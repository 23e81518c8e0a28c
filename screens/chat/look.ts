/*
 * Defines text styles and measurements as plain constants, with a small helper that adds
 * `lineHeight` only where one is given, so that other texts keep the natural height of their font.
 */
import type { TextStyle } from 'react-native';

/** Text styles and sizes that the list of chats shares with the chats. */

const textStyle = (fontSize: number, fontWeight: TextStyle['fontWeight'], lineHeight?: number) => ({
  fontSize,
  fontWeight,
  ...(lineHeight && { lineHeight }),
});

/**
 * The pairs with "Unread" differ in weight but not in size, so a row keeps its text size when its
 * chat is read.
 */
export const textStyles = {
  pageTitle: textStyle(30, '700'),
  pageSubtitle: textStyle(14, '400'),
  actionLabel: textStyle(15, '600'),
  searchText: textStyle(15, '400'),
  filterLabel: textStyle(14, '600'),
  sectionTitle: textStyle(18, '600'),
  profileLabel: textStyle(12.5, '500'),
  conversationName: textStyle(16, '600'),
  conversationNameUnread: textStyle(16, '700'),
  conversationPreview: textStyle(14, '400'),
  conversationPreviewUnread: textStyle(14, '500'),
  contactName: textStyle(18, '600'),
  contactStatus: textStyle(13, '400'),
  chipLabel: textStyle(13, '600'),
  messageText: textStyle(16, '400', 22),
  composerText: textStyle(15, '400', 20),
  timestamp: textStyle(11.5, '400'),
  listTimestamp: textStyle(12, '500'),
  badgeText: textStyle(11.5, '600'),
} as const;

/**
 * Numbers are in density-independent pixels. `messageMaxWidth` is a share of the parent's width.
 */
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
