/*
 * Renders up to three cells in a row: the number of topics, the number of people, and a button to
 * add someone. Each cell appears only if its own condition holds, so the row can also be empty.
 * The layout and the press handling are shared through `Cell`, which gets its label, its handler
 * and the shape to draw as children.
 */
import type { ReactNode } from "react"
import { View } from "react-native"
import { SCALE } from "@/foundation"
import { Text } from "../../components/Text"
import { TouchableOpacity } from "../../components/Touchable"
import { Icon } from "../../icons"
import { type StyleBlocks, useStyles } from "../../theme"
import { texts } from "./texts"

/**
 * The numbers of topics and members of a room, and a button to add members. Shown before the
 * pictures of the members.
 */
export const RenderedMembersHorizontalListHeaderComponent = ({
  members = 0,
  watchers = 0,
  topics = 0,
  isOneOnOne = false,
  onAdd,
  onMembersPress,
  onTopicsPress,
}: MembersHeaderProps) => {
  const [styles] = useStyles([blocks])
  // The comparisons with 0 yield false, not the number 0, which React would try to render. With 5
  // members and 12 watchers the circle shows 5 and a label; with 0 and 12 it shows 12 without a
  // label. `isOneOnOne` hides only this people cell, not the topics or the add button.
  return (
    <View style={styles.row}>
      {topics > 0 && (
        <Cell label={texts.topics()} onPress={onTopicsPress}>
          <View style={[styles.shape, styles.outline]}>
            <Text style={styles.topics}>{`#${topics}`}</Text>
          </View>
        </Cell>
      )}
      {!isOneOnOne && (members > 0 || watchers > 0) && (
        <Cell
          label={members > 0 ? texts.members({ count: members }) : undefined}
          onPress={onMembersPress}
        >
          <View style={[styles.shape, styles.outline, styles.circle]}>
            <Text style={styles.people}>{members || watchers}</Text>
          </View>
        </Cell>
      )}
      {onAdd && (
        <Cell label={texts.add()} onPress={onAdd}>
          <View style={[styles.shape, styles.circle, styles.filled]}>
            <Icon name="people-plus-filled" color="#fff" />
          </View>
        </Cell>
      )}
    </View>
  )
}

type MembersHeaderProps = {
  members?: number
  /** Used if there are no members. */
  watchers?: number
  topics?: number
  isOneOnOne?: boolean
  onAdd?: () => void
  onMembersPress?: () => void
  onTopicsPress?: () => void
}

const Cell = ({ label, onPress, children }: CellProps) => {
  const [styles] = useStyles([blocks])
  const content = (
    <>
      {children}
      {label && (
        <Text numberOfLines={1} style={styles.label}>
          {label}
        </Text>
      )}
    </>
  )
  // Without a handler the cell is a plain view, so it gives no press feedback. Both variants use
  // the same style and keep the same size.
  return onPress ? (
    <TouchableOpacity onPress={onPress} style={styles.cell}>
      {content}
    </TouchableOpacity>
  ) : (
    <View style={styles.cell}>{content}</View>
  )
}

type CellProps = { label?: string; onPress?: () => void; children: ReactNode }

/**
 * With `SCALE` 1 a cell is at least 24 + 40 = 64 wide and high, around a shape of 40 with a circle
 * radius of 20. With 1.5 these become 84, 60 and 30, so shape and radius must scale together.
 */
const blocks = {
  row: { flexDirection: "row" },
  // The size of the members' tiles, except for long labels.
  cell: {
    alignItems: "center",
    justifyContent: "center",
    minWidth: 24 + 40 * SCALE,
    paddingHorizontal: 6,
    minHeight: 24 + 40 * SCALE,
    gap: 2,
  },
  shape: {
    alignItems: "center",
    justifyContent: "center",
    width: 40 * SCALE,
    height: 40 * SCALE,
    borderRadius: 8,
  },
  outline: { borderWidth: 1, borderColor: "$neutralLightestColor" },
  circle: { borderRadius: 20 * SCALE },
  filled: { backgroundColor: "$primaryColor" },
  topics: { color: "$primaryColor" },
  people: { color: "$darkColor" },
  label: { color: "$darkColor", fontSize: "$tinyFontSize" },
} satisfies StyleBlocks
