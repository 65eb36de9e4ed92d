export { TouchableHighlight, type TouchableHighlightProps } from "./TouchableHighlight"
export { TouchableOpacity, type TouchableOpacityProps } from "./TouchableOpacity"
