/** A button that also reacts to touches outside its edges, up to its `hitSlop`. */
export { Pressable as Touch } from 'react-native';
