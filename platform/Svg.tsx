// One by one: the package's index runs a hundred modules, and every start shows a diamond.
export { default as Path } from 'react-native-svg/src/elements/Path';
export { default as Svg } from 'react-native-svg/src/elements/Svg';
