// Imported one by one: the package's index loads a hundred modules, and the first page already
// needs these.
export { default as Path } from 'react-native-svg/src/elements/Path';
export { default as Svg } from 'react-native-svg/src/elements/Svg';
