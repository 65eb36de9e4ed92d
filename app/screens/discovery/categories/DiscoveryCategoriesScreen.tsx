/*
 * Lets the viewer toggle categories in a list of groups and hands the result back on confirmation.
 * The route parameters determine one of three modes, which decides on the initial selection, the
 * header, the button and whether leaving asks first. The selection lives in this component's
 * state; the functions of `./selection` compute each next one without changing the last. `confirm`
 * reports the result twice: as ids to `action`, and as full entries in the parameters of the
 * screen to which it returns.
 */
import { useMemo, useState } from "react"
import { View } from "react-native"
import {
  ALL_CATEGORIES,
  type Category,
  common,
  groupCategories,
  NAMELESS_PARENT,
  type SelectedCategory,
} from "@/foundation"
import { Navigation, useRouteParameters } from "@/platform/navigation"
import { useAskBeforeLeaving } from "@/platform/updates"
import {
  Chip,
  PickerScreen,
  RenderedSeparator,
  StickedButtons,
  type StyleBlocks,
  Text,
  useStyles,
} from "@/ui"
import { useHasChanged } from "@/ui/hooks"
import { texts } from "../texts"
import { entryOf, type Selection, toggleCategory, toggleParent } from "./selection"

/** Selects categories: to filter the discovered rooms, for a room, or as the viewer's interests. */
export const DiscoveryCategoriesScreen = () => {
  const parameters = useRouteParameters("DiscoveryCategory")
  const { selectedCategories, action, isRoomCreation, isInterestsSelection } = parameters
  // Creating a room takes precedence if both flags are set.
  const mode = isRoomCreation ? "room" : isInterestsSelection ? "interests" : "filter"
  const [styles] = useStyles([blocks])

  const all = { id: ALL_CATEGORIES, name: texts.allCategories() }
  // A filter without a choice starts with "All categories"; the other modes start empty.
  const initial = selectedCategories ?? (mode === "filter" ? [all] : [])
  const [selection, setSelection] = useState<Selection>(initial)
  const hasChosen = useHasChanged(selection)
  // A filter is quickly chosen again.
  const forget = useAskBeforeLeaving(mode !== "filter" && hasChosen)
  // A whole group counts as its subcategories plus one entry for itself, so a group with three
  // subcategories already makes 4 and exceeds the limit of 3.
  const hasTooMany = mode === "room" && selection.length > MAX_CATEGORIES

  const { parents, otherCategory, categoriesByParentId } = useMemo(groupCategories, [])
  // The last section has no title and holds the category that belongs to no group. `renderItem`
  // recognizes it by identity, so the sections must contain the very object that `groupCategories`
  // returned.
  const sections = useMemo(
    () => [
      ...parents.map((parent) => ({ title: parent.name, items: [parent] })),
      { items: mode === "interests" ? [] : [otherCategory] },
    ],
    [parents, otherCategory, mode],
  )

  const isSelected = (wanted: string) => selection.some(({ id }) => id === wanted)
  const renderChip = (category: SelectedCategory) => (
    <Chip
      key={category.id}
      title={category.name}
      isSelected={isSelected(category.id)}
      onPress={() => {
        // Removing the last category of a filter brings back "All categories". The chip for a
        // whole group doesn't do this: it can leave the filter empty, which disables the button.
        const next = toggleCategory(selection, category)
        setSelection(next.length === 0 && mode === "filter" ? [all] : next)
      }}
    />
  )
  // The first chip stands for the group itself, under the parent's id. It stays selected when a
  // single subcategory is removed afterwards, because `toggleCategory` removes just the pressed
  // id.
  const renderParent = (parent: Category) => {
    const subcategories = categoriesByParentId[parent.id] ?? []
    return (
      <View role="group" accessibilityLabel={parent.name} style={styles.chips}>
        <Chip
          title={texts.allSubCategories()}
          isSelected={isSelected(parent.id)}
          onPress={() => setSelection(toggleParent(selection, parent, subcategories))}
        />
        {subcategories.map((category) => renderChip(entryOf(category, parent)))}
      </View>
    )
  }
  // The entry has no `parentId`, so toggling a group never removes it.
  const renderOther = ({ id, name }: Category) => (
    <>
      <RenderedSeparator containerStyle={blocks.separator} />
      <View style={styles.chips}>{renderChip({ id, name, parentName: NAMELESS_PARENT })}</View>
    </>
  )

  // The order matters: `forget` comes first so that closing doesn't ask about unsaved changes, and
  // the parameters are set after `pop` has finished, so that they reach the screen below instead
  // of this one.
  const confirm = async () => {
    forget()
    action?.(selection.map(({ id }) => id))
    await Navigation.pop()
    Navigation.setParams({ selectedCategories: selection })
  }
  const titles = {
    room: texts.roomCreationCategoriesHeader(),
    interests: undefined,
    filter: texts.categoriesHeader(),
  }
  const introductions = {
    room: (
      <View style={[styles.hint, hasTooMany && styles.warning]}>
        <Text style={[styles.hintText, hasTooMany && styles.warningText]}>
          {texts.chooseCategories()}
        </Text>
      </View>
    ),
    interests: (
      <View style={styles.heading}>
        <Text h4 role="heading">
          {texts.selectInterestsHeader()}
        </Text>
        <Text style={styles.subheading}>{texts.selectInterestsSubHeader()}</Text>
      </View>
    ),
    filter: <View style={[styles.chips, styles.all]}>{renderChip(all)}</View>,
  }
  // Interests may stay empty, in which case the button offers to skip them.
  const buttonTitles = {
    room: describeSaving(selection.length),
    interests: selection.length ? texts.done() : common.skip(),
    filter: texts.show(),
  }
  // The button is disabled by leaving out its action: with nothing selected, except for interests,
  // and with more than three categories for a room.
  return (
    <PickerScreen
      testIDs={{ screen: "categories_screen", header: "categories_screen_header" }}
      title={titles[mode]}
      sections={sections}
      renderItem={(category) =>
        category === otherCategory ? renderOther(category) : renderParent(category)
      }
      listHeader={introductions[mode]}
      footer={
        <StickedButtons
          buttons={[
            {
              title: buttonTitles[mode],
              action:
                hasTooMany || (selection.length === 0 && mode !== "interests")
                  ? undefined
                  : confirm,
              testID: "save_categories_button",
            },
          ]}
        />
      }
    />
  )
}

/**
 * In English, 0 gives "Save", 1 gives "Save 1 subcategory" and 3 gives "Save 3 subcategories".
 */
const describeSaving = (count: number): string => {
  if (!count) return texts.save()
  const noun = count === 1 ? texts.save1SubCategory() : texts.saveSubCategories()
  return `${texts.save()} ${count} ${noun}`
}

/** For a room. */
const MAX_CATEGORIES = 3

const blocks = {
  chips: { flexDirection: "row", flexWrap: "wrap", gap: 8, paddingHorizontal: 16 },
  all: { paddingTop: 16 },
  separator: { marginVertical: 16 },
  hint: { margin: 16, padding: 12, borderRadius: 8, backgroundColor: "$neutralLightestColor" },
  hintText: { color: "$secondaryColor", fontSize: "$smallUpFontSize" },
  warning: { backgroundColor: "$highlightColor" },
  warningText: { color: "$primaryColor" },
  heading: { gap: 8, paddingTop: 24, paddingHorizontal: 16 },
  subheading: { color: "$neutralColor", fontSize: "$smallUpFontSize" },
} satisfies StyleBlocks
