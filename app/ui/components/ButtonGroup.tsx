/*
 * Renders a row of equally wide options as a radio group. The selection belongs to the parent: a
 * press only reports the index, and the look changes when a new `selectedIndex` arrives. Theme
 * styles and the caller's styles are combined under the same names as the defaults.
 */
import { View } from "react-native"
import { type StyleBlocks, type StyleOverride, useKitTheme, useStyles } from "../theme"
import { Text } from "./Text"
import { TouchableHighlight } from "./Touchable"

/** A row of options of which one is selected. */
export const ButtonGroup = ({
  buttons,
  selectedIndex,
  onPress,
  containerStyle,
  textStyle,
}: ButtonGroupProps) => {
  const { ButtonGroup: theme } = useKitTheme()
  // Within each list the later entry wins, so the theme's separate radius overrides its container
  // style, and the caller overrides both.
  const [styles] = useStyles([
    blocks,
    {
      container: [
        theme.containerStyle,
        { borderRadius: theme.containerBorderRadius },
        containerStyle,
      ],
      text: [theme.textStyle, textStyle],
    },
  ])
  return (
    <View role="radiogroup" style={styles.container}>
      {buttons.map((title, index) => {
        // Without a `selectedIndex` no option matches, so none is selected.
        const isSelected = index === selectedIndex
        return (
          <TouchableHighlight
            key={title}
            role="radio"
            aria-checked={isSelected}
            onPress={() => onPress?.(index)}
            style={[styles.button, isSelected && styles.selected]}
          >
            <Text style={[styles.text, isSelected && styles.selectedText]}>{title}</Text>
          </TouchableHighlight>
        )
      })}
    </View>
  )
}

export type ButtonGroupProps = {
  /**
   * The titles must differ, because they are also the React keys.
   */
  buttons: readonly string[]
  selectedIndex?: number
  /**
   * Also called when the option that is already selected is pressed.
   */
  onPress?: (index: number) => void
  containerStyle?: StyleOverride
  textStyle?: StyleOverride
}

const blocks = {
  container: { flexDirection: "row", backgroundColor: "#fff" },
  button: { flex: 1, alignItems: "center", justifyContent: "center", minHeight: 40, padding: 8 },
  selected: { backgroundColor: "$primaryColor" },
  text: { maxWidth: "100%", textAlign: "center" },
  selectedText: { color: "#fff" },
} satisfies StyleBlocks
