/** A control that can be touched beside its edges too, as far as its `hitSlop` says. */
export { Pressable as Touch } from 'react-native';
