/*
 * Draws the given topics as rows with a hashtag icon and reports the name of the pressed one.
 * Matching against the typed word has to happen before, as `data` is shown unfiltered.
 */
import { Dropdown, Icon, type StyleBlocks, Text, TouchableHighlight, useStyles } from "@/ui"
import { SUGGESTION_HEIGHT, SuggestionList } from "./SuggestionList"

/** Suggests topics for a hashtag. */
export const TopicsDropdown = ({
  isVisible = false,
  isFixed,
  data,
  onItemPress,
}: TopicsDropdownProps) => {
  const [styles] = useStyles([blocks])
  // Visibility is left to `Dropdown`. At a `SCALE` of 1, four topics need 176 points; five would
  // need 220, so the list stops at 200 and scrolls, if the window is at least 500 high.
  return (
    <Dropdown testID="dropdown_autocomplete" isVisible={isVisible} isFixed={isFixed}>
      <SuggestionList
        data={data}
        maxHeight={200}
        renderItem={({ item: { name } }) => (
          <TouchableHighlight onPress={() => onItemPress(name)} style={styles.row}>
            <Icon name="hashtag-square-filled" size={22} color="$primaryColor" />
            <Text numberOfLines={1} style={styles.name}>
              {name}
            </Text>
          </TouchableHighlight>
        )}
      />
    </Dropdown>
  )
}

type TopicsDropdownProps = {
  isVisible?: boolean
  isFixed?: boolean
  /**
   * `id` serves as the key of the row, so it must be unique within the list.
   */
  data: readonly { id: string; name: string }[]
  onItemPress: (name: string) => void
}

const blocks = {
  row: {
    flexDirection: "row",
    alignItems: "center",
    gap: 10,
    height: SUGGESTION_HEIGHT,
    paddingHorizontal: 12,
  },
  name: { flex: 1, color: "$darkColor", fontSize: "$middleFontSize" },
} satisfies StyleBlocks
