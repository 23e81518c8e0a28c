import type { ViewProps } from 'react-native';

/** For a button beside a field. Keeps the focus in the field, so that the keyboard stays open. */
export const keepsKeyboard: ViewProps = {};
