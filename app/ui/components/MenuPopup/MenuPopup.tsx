import { useMemo, useRef } from "react"
import { View } from "react-native"
import { COLUMN_WIDTH, controls, SCALE } from "@/foundation"
import { Layer } from "@/platform/dialogs"
import { showWaiting } from "@/platform/inputs"
import { type StyleBlocks, type StyleOverride, useStyles } from "../../theme"
import type { Size } from "../placing/keepOnScreen"
import { usePlace } from "../placing/usePlace"
import { MenuPopupItem, type MenuPopupItemProps } from "./MenuPopupItem"

/**
 * A small menu at the position that `calcPosition` returns, by default in the middle of the screen.
 */
export const MenuPopup = <Props,>({
  isVisible = false,
  close,
  onPressProps,
  ...rest
}: MenuPopupProps<Props>) => {
  const canChoose = useRef(false)
  canChoose.current = isVisible
  const choose = (action: MenuPopupAction<Props>) => {
    if (!canChoose.current) return
    canChoose.current = false
    close()
    const run = () => action.onPress?.(onPressProps ?? ({} as Props))
    setTimeout(() => showWaiting(rest.data?.opener, run()), FADE_OUT)
  }
  // A popup without actions is an explanation.
  const explanation = rest.actions?.every(({ disabled }) => disabled) && rest.actions[0]?.title
  return (
    <Layer
      isOpen={isVisible}
      onDismiss={close}
      aria-label={explanation || controls.more()}
      style={{ padding: SAFE_AREA }}
    >
      <Menu {...rest} choose={choose} />
    </Layer>
  )
}

export type MenuPopupAction<Props = object> = Omit<MenuPopupItemProps, "onPress"> & {
  /**
   * Called after the menu has faded out. If it returns a promise, the element that has opened the menu
   * is pale until this ends.
   */
  onPress?: (props: Props) => unknown
}

/** Distances from the top and from the left or right edge of the screen. */
type MenuPosition = { top: number; left?: number; right?: number }
type Touch = { pageX?: number; pageY?: number; opener?: Element }

export type MenuPopupProps<Props = object> = {
  /** The titles must be unique: they are used as keys. */
  actions?: readonly MenuPopupAction<Props>[]
  isVisible?: boolean
  close: () => void
  /** The touch that opened the menu, from `useMenuPopup`. */
  data?: Touch
  calcPosition?: (menu: Touch & Size) => MenuPosition
  /** The edge of the menu that has the arrow. */
  arrow?: "top" | "bottom"
  /** Passed to the chosen action. */
  onPressProps?: Props
  overlayStyle?: StyleOverride
  containerStyle?: StyleOverride
  testID?: string
}

const FADE_OUT = 200
const SAFE_AREA = "env(safe-area-inset-top) 0 var(--bottom-inset)"
const MARGIN = { left: 8, top: 8 }
const ARROW = 8

const Menu = <Props,>({
  actions,
  choose,
  data,
  calcPosition,
  arrow,
  overlayStyle,
  containerStyle,
  testID = "menu_popup",
}: Omit<MenuPopupProps<Props>, "close"> & { choose: (action: MenuPopupAction<Props>) => void }) => {
  const [styles] = useStyles([blocks, { overlayStyle, containerStyle }])
  const { screen, popup, measureAgain, place, wanted } = usePlace((menu, column) => {
    const position = calcPosition?.({ ...data, ...menu })
    const free = column.width - menu.width
    if (!position) return { left: column.left + free / 2, top: (column.height - menu.height) / 2 }
    const { top, right = 0, left = column.left + free - right } = position
    return { left, top }
  }, MARGIN)
  // Keeps the arrow at its target when the menu was moved to stay on the screen.
  const arrowShift = place && wanted ? wanted.left - place.left : 0
  // Placing the menu doesn't render its items again.
  const items = useMemo(
    () =>
      actions?.map((action) => (
        <MenuPopupItem key={action.title} {...action} onPress={() => choose(action)} />
      )),
    [actions, choose],
  )
  return (
    <View ref={screen} pointerEvents="box-none" style={styles.screen}>
      <View ref={popup} onLayout={measureAgain} style={[styles.overlayStyle, place]}>
        <View testID={testID} style={styles.containerStyle}>
          {items}
        </View>
        {arrow && (
          <View
            style={[
              styles.arrow,
              arrow === "top" ? styles.topArrow : styles.bottomArrow,
              { transform: [{ translateX: arrowShift }] },
            ]}
          />
        )}
      </View>
    </View>
  )
}

const blocks = {
  screen: { flex: 1, maxWidth: COLUMN_WIDTH, marginHorizontal: "auto" },
  overlayStyle: {
    position: "absolute",
    width: 95 + 100 * SCALE,
    maxWidth: "96%",
    maxHeight: "97%",
    borderRadius: 6,
    backgroundColor: "#fff",
    boxShadow: "0 2px 16px rgba(0, 18, 33, .24)",
  },
  containerStyle: { borderRadius: 6, overflow: "auto" },
  arrow: {
    position: "absolute",
    left: "50%",
    width: 0,
    height: 0,
    marginLeft: -ARROW,
    borderStyle: "solid",
    borderColor: "transparent",
    borderLeftWidth: ARROW,
    borderRightWidth: ARROW,
  },
  topArrow: { top: -ARROW, borderBottomWidth: ARROW, borderBottomColor: "#fff" },
  bottomArrow: { bottom: -ARROW, borderTopWidth: ARROW, borderTopColor: "#fff" },
} satisfies StyleBlocks
