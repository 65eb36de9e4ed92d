import { View } from "react-native"
import { type Category, common, groupCategories, type SelectedCategory } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { Button, Chip, type StyleBlocks, Text, useStyles } from "@/ui"
import { texts } from "./texts"

/** The categories under which a room can be found, and a button to choose others. */
export const CategorySection = ({ chosen, isEditable, onChoose }: CategorySectionProps) => {
  const [styles] = useStyles([blocks])
  if (!chosen.length && !isEditable) return null
  const choose = () =>
    Navigation.push("DiscoveryCategory", {
      isRoomCreation: true,
      selectedCategories: chosen,
      action: onChoose,
    })
  return (
    <View role="group" accessibilityLabel={texts.category()} style={styles.section}>
      <Text style={styles.title}>{texts.category()}</Text>
      <View style={styles.chips}>
        {chosen.map((category) => (
          <Chip key={category.id} title={titleOf(category)} />
        ))}
        {isEditable && (
          <Button
            type="clear"
            color="primary"
            title={chosen.length ? common.edit() : texts.chooseCategory()}
            onPress={choose}
            containerStyle={blocks.fitting}
            buttonStyle={blocks.button}
            titleStyle={blocks.buttonTitle}
          />
        )}
      </View>
    </View>
  )
}

type CategorySectionProps = {
  /** `findCategories` returns them for the ids of a room. */
  chosen: readonly SelectedCategory[]
  isEditable: boolean
  /**
   * Called with the ids of the new choice. The choice is also set as the parameter
   * `selectedCategories` of the current screen.
   */
  onChoose?: (ids: string[]) => unknown
}

export const findCategories = (ids: readonly string[]): Category[] => {
  const { categories } = groupCategories()
  return ids.flatMap((wanted) => categories.find(({ id }) => id === wanted) ?? [])
}

const titleOf = ({ name, parentId }: SelectedCategory): string => {
  const parent = parentId && findCategories([parentId])[0]
  return parent ? `${parent.name}: ${name}` : name
}

const blocks = {
  section: { gap: 8, paddingVertical: 8, paddingHorizontal: 16 },
  title: { color: "$neutralColor", fontSize: "$smallFontSize" },
  chips: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", gap: 8 },
  // Large letters need several lines.
  fitting: { maxWidth: "100%" },
  button: { paddingVertical: 10, paddingHorizontal: 0 },
  buttonTitle: { textAlign: "auto" },
} satisfies StyleBlocks
