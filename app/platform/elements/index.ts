/**
 * Every import of "react-native" leads here. All elements are those of react-native-web, except for
 * the ones that lists contain by the hundred: creating these takes less time, which makes lists
 * scroll smoothly on ordinary phones.
 */
export * from "react-native-web"
export { Pressable } from "./Pressable"
export { Text } from "./Text"
export { takeTouches } from "./takeTouches"
export { View } from "./View"
