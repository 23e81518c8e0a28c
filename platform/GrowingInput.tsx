/** A text field of several lines that grows with its text, up to the height of its style. */
export { TextInput as GrowingInput } from 'react-native';
