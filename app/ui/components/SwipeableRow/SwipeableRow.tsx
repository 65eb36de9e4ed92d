import { createRef, PureComponent, type ReactNode } from "react"
import { PanResponder, StyleSheet, View } from "react-native"
import { takeTouches } from "@/platform/elements"
import { holdSwipes, onTouchOutside, type Swipe } from "@/platform/gestures"
import { showWaiting } from "@/platform/inputs"
import type { StyleOverride } from "../../theme"
import { createStyle } from "../../theme/styles"
import type { Placement, SwipeAction } from "./actions"
import { SwipeActions } from "./SwipeActions"
import { beginsInside, FRICTION, isSwipe, limitDrag, restingOffset, type SwipeArea } from "./swipe"

/**
 * A row that can be dragged sideways to reveal actions behind it. Only one row is open at a time.
 * On a keyboard, the arrow keys open the row and Escape closes it.
 */
export class SwipeableRow extends PureComponent<SwipeableRowProps, SwipeableRowState> {
  override state: SwipeableRowState = { dragged: 0, movement: "none" }

  private row = createRef<View>()
  private content = createRef<View>()
  private panels = { left: createRef<View>(), right: createRef<View>() }
  /** The value of `dragged` after the current movement; 0 means closed. */
  private restsAt = 0
  private dragBeganAt = 0
  private gliding?: ReturnType<typeof setTimeout>

  private stopHolding?: () => void
  private stopFollowing?: () => void
  private stopWatching?: () => void

  override componentDidMount() {
    if (this.row.current) this.stopHolding = holdSwipes(this.row.current, this.handlesSwipe)
    this.props.onMount?.({ close: this.close })
  }

  override componentWillUnmount() {
    this.stopHolding?.()
    this.stopFollowing?.()
    clearTimeout(this.gliding)
    if (openRow === this) openRow = undefined
    this.stopWatching?.()
  }

  close = () => {
    if (this.restsAt !== 0) this.glideTo(0)
  }

  private glideTo(offset: number) {
    const wasOpen = this.restsAt !== 0
    this.restsAt = offset
    this.stopWatching?.()
    this.stopWatching =
      offset !== 0 && this.row.current ? onTouchOutside(this.row.current, this.close) : undefined
    this.setState({ dragged: offset, movement: "gliding" })
    clearTimeout(this.gliding)
    this.gliding = setTimeout(() => {
      this.setState({ movement: "none" })
      if (offset < 0) this.props.onSwipeableRightOpen?.()
      if (offset === 0 && wasOpen) this.props.onSwipeableClose?.()
    }, GLIDE)
    if (offset === 0 || wasOpen) return
    if (openRow !== this) openRow?.close()
    openRow = this
    if (offset < 0) this.props.onSwipeableRightWillOpen?.()
  }

  private widthOf(side: Placement) {
    return this.panels[side].current?.getBoundingClientRect().width ?? 0
  }

  private hasActions(side: Placement) {
    return Boolean(this.props[`${side}Actions`]?.length)
  }

  /** Whether the row handles the swipe. Other swipes are for the views around or inside the row. */
  private handlesSwipe = ({ startX, dx }: Swipe): boolean => {
    if (this.restsAt !== 0) return true
    const row = this.row.current?.getBoundingClientRect()
    const hasActions = this.hasActions(dx > 0 ? "left" : "right")
    return hasActions && row !== undefined && beginsInside(this.props.hitSlop, startX, row)
  }

  /** Follows the fingers from the first touch on, because most rows of a list are never touched. */
  private begin = ({ currentTarget }: { currentTarget: unknown }) => {
    this.stopFollowing ??= takeTouches(currentTarget as View, this.createPan().panHandlers)
  }

  private createPan = () =>
    PanResponder.create({
      // Called for each movement of the finger. Capturing a swipe prevents a press of the row.
      onMoveShouldSetPanResponderCapture: (_, { dx, dy, moveX, numberActiveTouches }) => {
        return (
          numberActiveTouches === 1 &&
          isSwipe(dx, dy) &&
          this.handlesSwipe({ startX: moveX - dx, dx })
        )
      },
      onPanResponderTerminationRequest: () => false,
      onPanResponderGrant: () => {
        clearTimeout(this.gliding)
        const [row, content] = [this.row.current, this.content.current]
        if (!row || !content) return
        // The row may still be gliding, so read its actual position.
        this.dragBeganAt = content.getBoundingClientRect().left - row.getBoundingClientRect().left
        this.setState({ dragged: this.dragBeganAt, movement: "dragging" })
      },
      onPanResponderMove: (_, { dx }) => {
        const offset = this.dragBeganAt + dx / FRICTION
        this.setState({
          dragged: limitDrag(offset, this.hasActions("left"), this.hasActions("right")),
        })
      },
      onPanResponderRelease: (_, finger) => {
        const widths = { left: this.widthOf("left"), right: this.widthOf("right") }
        this.glideTo(restingOffset(this.restsAt, finger, widths))
      },
      onPanResponderTerminate: () => this.glideTo(this.restsAt),
    })

  private pressAction = (action: SwipeAction) => {
    showWaiting(this.row.current, action.onPress?.(action))
    this.close()
  }

  private handlers = {
    onMouseDown: this.begin,
    onTouchStart: this.begin,
    onKeyDown: ({ key }: { key: string }) => {
      const side = key === "ArrowLeft" ? "right" : key === "ArrowRight" ? "left" : undefined
      if (key === "Escape" || (side && this.restsAt !== 0)) this.close()
      else if (side && this.hasActions(side)) this.openByKeyboard(side)
    },
  }

  private openByKeyboard(side: Placement) {
    // Render the actions first, because their width is needed.
    this.setState({ movement: "dragging" }, () =>
      this.glideTo(side === "left" ? this.widthOf(side) : -this.widthOf(side)),
    )
  }

  private renderActions(placement: Placement) {
    const { containerStyle, iconContainerStyle, noScale } = this.props
    const { dragged, movement } = this.state
    return (
      this.hasActions(placement) && (
        <SwipeActions
          placement={placement}
          dragged={dragged}
          containerStyle={containerStyle}
          iconContainerStyle={iconContainerStyle}
          noScale={noScale}
          ref={this.panels[placement]}
          actions={this.props[`${placement}Actions`] ?? []}
          transition={movement === "gliding" && gliding}
          onPress={this.pressAction}
        />
      )
    )
  }

  override render() {
    const { dragged, movement } = this.state
    const isClosed = dragged === 0 && movement === "none"
    return (
      <View ref={this.row} {...this.handlers} style={row}>
        <View
          ref={this.content}
          style={[
            content,
            // Prevents presses while the row moves.
            movement !== "none" && moving,
            movement === "gliding" && gliding,
            !isClosed && { transform: [{ translateX: dragged }] },
          ]}
        >
          {this.props.children}
          {!isClosed && (
            <View
              onStartShouldSetResponder={() => true}
              onResponderRelease={this.close}
              style={StyleSheet.absoluteFill}
            />
          )}
        </View>
        {!isClosed && this.renderActions("left")}
        {!isClosed && this.renderActions("right")}
      </View>
    )
  }
}

export type SwipeableRowProps = {
  leftActions?: readonly SwipeAction[]
  rightActions?: readonly SwipeAction[]
  /** Called on mount. Lists use it to close their rows. */
  onMount?: (row: { close: () => void }) => unknown
  /** By default, a swipe may start anywhere. An open row can always be dragged. */
  hitSlop?: SwipeArea
  onSwipeableRightWillOpen?: () => void
  onSwipeableRightOpen?: () => void
  onSwipeableClose?: () => void
  /** Applied to every action. */
  containerStyle?: StyleOverride
  iconContainerStyle?: StyleOverride
  /** Keeps the icons of buttons at their size, whatever the user's text size is. */
  noScale?: boolean
  children?: ReactNode
}

type SwipeableRowState = {
  /** Positive to the right, negative to the left. */
  dragged: number
  movement: "none" | "dragging" | "gliding"
}

let openRow: SwipeableRow | undefined

const GLIDE = 250

const row = createStyle({ overflow: "hidden" })
const content = createStyle({ zIndex: 1 })
const moving = createStyle({ pointerEvents: "none", willChange: "transform" })
const gliding = createStyle({
  transitionProperty: "transform",
  transitionDuration: `${GLIDE}ms`,
  transitionTimingFunction: "cubic-bezier(0.2, 0.8, 0.2, 1)",
})
