/*
 * Draws the panel that a dragged row uncovers, pinned to one side. The panel holds either a single
 * full action or a row of buttons, both drawn by `Action`. The drag distance becomes a horizontal
 * shift: for a full action it moves the icon, for buttons each whole cell. Nothing is stored here,
 * so the position follows from the props on each render.
 */
import { isValidElement, type Ref } from "react"
import { type StyleProp, View, type ViewStyle } from "react-native"
import { SCALE } from "@/foundation"
import { Icon } from "../../icons"
import { type StyleBlocks, type StyleOverride, useStyles } from "../../theme"
import { TouchableOpacity } from "../Touchable"
import {
  baseActionType,
  buttonWays,
  fullActionShift,
  type Placement,
  type SwipeAction,
  totalWidth,
} from "./actions"

/** The actions behind one side of a row that is dragged by `dragged` points. */
export const SwipeActions = ({
  actions,
  placement,
  dragged,
  transition,
  ref,
  noScale,
  ...rest
}: SwipeActionsProps) => {
  const [styles] = useStyles([blocks])
  // The first full action takes over the panel, and the other actions of this side aren't drawn.
  // `noScale` is kept out of `rest`, so a full action doesn't receive it.
  const full = actions.find(({ type }) => type === baseActionType.FULL)
  const width = totalWidth(actions)
  const ways = buttonWays(actions, placement)
  // The share of the panel that is still hidden, signed towards its own edge. With a width of 110,
  // a drag of -55 on the right gives -1 * (0.5 - 1) = 0.5, so each button sits half of its way
  // further right. At -110 it is 0 and the buttons are in place; beyond that the sign flips.
  // Without actions no cell reads it, so a width of 0 does no harm.
  const hidden = (placement === "left" ? 1 : -1) * (Math.abs(dragged) / width - 1)
  const movedBy = (translateX: number) => [transition, { transform: [{ translateX }] }]
  return (
    <View ref={ref} style={[styles.panel, { [placement]: 0, width: full ? undefined : width }]}>
      {full ? (
        <Action
          {...rest}
          action={full}
          style={{ minWidth: full.width }}
          iconStyle={movedBy(fullActionShift(dragged, placement))}
        />
      ) : (
        actions.map((action, index) => (
          <View key={action.key} style={[styles.cell, movedBy((ways[index] ?? 0) * hidden)]}>
            <Action
              {...rest}
              action={action}
              noScale={noScale}
              style={{ minWidth: action.width }}
            />
          </View>
        ))
      )}
    </View>
  )
}

export type SwipeActionsProps = ActionProps & {
  actions: readonly SwipeAction[]
  placement: Placement
  /** Positive to the right, negative to the left. */
  dragged: number
  /** The transition of the row. The actions move with it. */
  transition: StyleProp<ViewStyle>
  ref: Ref<View>
}

type ActionProps = {
  /**
   * Gets the whole action. The `onPress` of the action itself isn't called here, so that is left
   * to the receiver.
   */
  onPress: (action: SwipeAction) => void
  /** Keeps the icons of buttons at their size, whatever the user's text size is. */
  noScale?: boolean
  containerStyle?: StyleOverride
  iconContainerStyle?: StyleOverride
}

const Action = ({
  action,
  onPress,
  noScale,
  style,
  iconStyle,
  ...overrides
}: ActionProps & {
  action: SwipeAction
  style: ViewStyle
  iconStyle?: StyleProp<ViewStyle>
}) => {
  const { icon, active } = action
  // The styles of a single action follow those for all actions, so they can refine them.
  const [styles, themeValue] = useStyles([
    blocks,
    {
      surface: [overrides.containerStyle, action.containerStyle],
      disc: [overrides.iconContainerStyle, action.iconContainerStyle],
    },
  ])
  // A ready-made element is drawn as it is, without disc, colour or `active` state. For a
  // described icon, this colour paints the icon, or the disc behind a white icon when the action
  // is active.
  const color = (!isValidElement(icon) && icon.color) || "$primaryColor"
  return (
    <TouchableOpacity onPress={() => onPress(action)} style={[styles.surface, style]}>
      <View style={iconStyle}>
        {isValidElement(icon) ? (
          icon
        ) : (
          <View style={[styles.disc, active && { backgroundColor: String(themeValue(color)) }]}>
            <Icon
              size={noScale ? undefined : SIZE}
              noScale={noScale}
              {...icon}
              color={active ? "#fff" : color}
            />
          </View>
        )}
      </View>
    </TouchableOpacity>
  )
}

/** At most 24 points after scaling, to fit in the circle. */
const SIZE = Math.min(18, 24 / SCALE)

/**
 * The disc doesn't grow with the text size, which is why `SIZE` has an upper limit.
 */
const blocks = {
  panel: { position: "absolute", top: 0, bottom: 0, flexDirection: "row" },
  cell: { flex: 1 },
  surface: { flex: 1, alignItems: "center", justifyContent: "center" },
  disc: {
    width: 38,
    height: 38,
    alignItems: "center",
    justifyContent: "center",
    borderRadius: 19,
    backgroundColor: "$neutralLightestColor",
  },
} satisfies StyleBlocks
