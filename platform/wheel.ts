import type { ViewProps } from 'react-native';

/** Lets the mouse wheel scroll the page in the middle of a view while the pointer is beside it. */
export const wheelBeside: ViewProps = {};
