export { TouchableHighlight, TouchableOpacity } from "./Touchable"
export { TranslatedText } from "./TranslatedText"
