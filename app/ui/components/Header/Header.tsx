import { memo, type ReactNode } from "react"
import { View, type ViewProps } from "react-native"
import { common } from "@/foundation"
import { inSeries } from "@/platform/inputs"
import { Navigation } from "@/platform/navigation"
import { Icon } from "../../icons"
import { type StyleBlocks, type StyleOverride, useStyles } from "../../theme"

export enum HeaderBackType {
  ARROW = "ARROW",
  CROSS = "CROSS",
  SEARCH = "SEARCH",
}

/** The same values as plain texts, which `backType` accepts too. No screen uses this. */
export const headerBackType = { ARROW: "ARROW", CROSS: "CROSS", SEARCH: "SEARCH" } as const

/** The bar at the top of a screen. */
export const Header = memo(
  ({
    backType,
    iconColor = "$toolbarColor",
    onBack = goBack,
    leftComponent,
    centerComponent,
    rightComponent,
    placement = "left",
    containerStyle,
    centerContainerStyle,
    ...rest
  }: HeaderProps) => {
    const [styles] = useStyles([blocks, { containerStyle, centerContainerStyle }])
    const isCentered = placement === "center"
    return (
      <View {...rest} style={styles.containerStyle}>
        <View {...(backType && inSeries)} style={[styles.left, isCentered && styles.side]}>
          {backType ? (
            <Icon
              name={BACK_ICONS[backType] ?? BACK_ICONS.CROSS}
              color={iconColor}
              onPress={() => onBack()}
              containerStyle={blocks.back}
              testID={backType}
              accessibilityLabel={common.goBack()}
            />
          ) : (
            leftComponent
          )}
        </View>
        <View
          style={[
            styles.centerContainerStyle,
            isCentered ? styles.centered : placement === "right" && styles.atEnd,
          ]}
        >
          {centerComponent}
        </View>
        <View style={[styles.right, isCentered && styles.side]}>{rightComponent}</View>
      </View>
    )
  },
)

export type HeaderProps = Omit<ViewProps, "children" | "style"> & {
  /** The icon on the left that leaves the screen. */
  backType?: HeaderBackType | keyof typeof HeaderBackType
  iconColor?: string
  /** By default, the screen closes. */
  onBack?: () => void
  /** Shown instead of the back icon if `backType` is not set. */
  leftComponent?: ReactNode
  centerComponent?: ReactNode
  rightComponent?: ReactNode
  /** The alignment of the centre component. */
  placement?: "left" | "center" | "right"
  containerStyle?: StyleOverride
  centerContainerStyle?: StyleOverride
}

const goBack = () => {
  Navigation.back()
}

const BACK_ICONS = {
  ARROW: "arrow-back-bold",
  SEARCH: "loupe-bold",
  CROSS: "cross-bold",
} as const

const blocks = {
  containerStyle: {
    flexDirection: "row",
    alignItems: "center",
    paddingTop: 10,
    paddingRight: 12,
    paddingBottom: 10,
    paddingLeft: 19,
    backgroundColor: "$headerColor",
    borderBottomWidth: 0.5,
    borderBottomColor: "$neutralColor",
  },
  back: { paddingVertical: 15, paddingHorizontal: 10 },
  side: { flex: 1 },
  // The touch area of the arrow reaches over the title.
  left: { zIndex: 1, alignItems: "flex-start" },
  right: { alignItems: "flex-end" },
  // `minWidth: 0` truncates a long title instead of pushing the buttons out of the bar.
  centerContainerStyle: { flex: 1, minWidth: 0, paddingHorizontal: 15 },
  centered: { flex: 5, alignItems: "center" },
  atEnd: { alignItems: "flex-end" },
} satisfies StyleBlocks
