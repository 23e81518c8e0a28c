import { Text, type TextProps } from 'react-native';
import { headingRef, titleRef } from '@/platform/focus';
import { type } from '@/theme/tokens';

interface HeadingProps extends TextProps {
  /** 1 for the page's title, 2 and 3 for its parts. */
  level?: 1 | 2 | 3;
}

/** A title that screen readers can jump to. */
export const Heading = ({ level = 2, style = type.h3, ...text }: HeadingProps) => (
  <Text
    ref={level === 1 ? titleRef : headingRef}
    role="heading"
    aria-level={level}
    style={style}
    {...text}
  />
);
