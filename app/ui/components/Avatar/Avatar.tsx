import { cloneElement, isValidElement, type ReactElement } from "react"
import { StyleSheet, type TextStyle, View } from "react-native"
import { SCALE } from "@/foundation"
import { isAndroid } from "@/platform/device"
import { Icon, type IconProps } from "../../icons"
import { type Style, type StyleBlocks, type StyleOverride, useStyles } from "../../theme"
import { Image } from "../Image"
import { Loader, type LoaderProps } from "../Loader"
import { Status } from "../Status"
import { Text } from "../Text"
import { TouchableOpacity, type TouchableOpacityProps } from "../Touchable"
import { initialsOf } from "./initialsOf"
import { usePicture } from "./usePicture"

/**
 * The picture of a user, a room or a topic. Without a picture, or if it can't be loaded, the initials of
 * the title.
 */
export const Avatar = ({
  title,
  source,
  size,
  rounded = false,
  status,
  loading = false,
  loaderProps,
  inverseColor = false,
  emoji = false,
  fullTitle = false,
  isVerified,
  icon,
  onPress,
  onLongPress,
  accessibilityLabel = title,
  containerStyle,
  imageStyle,
  titleStyle,
}: AvatarProps) => {
  const [styles] = useStyles([blocks, { containerStyle, imageStyle, titleStyle }])
  const [picture, onError] = usePicture(source?.uri)
  const side = (size || 24) * SCALE
  const square = squareOf(side)
  if (isValidElement(icon)) {
    return cloneElement(icon, {
      containerStyle: [blocks.container, square, containerStyle, icon.props.containerStyle],
      onPress,
      onLongPress,
    })
  }

  const hasBadge = typeof isVerified === "boolean"
  const corners = cornersOf(typeof rounded === "number" ? rounded : rounded ? side / 2 : 0)
  const text = title && (emoji || fullTitle ? title : initialsOf(title))
  const content = (
    <>
      {picture && !loading ? (
        <Image
          source={picture}
          onError={onError}
          loaderProps={loaderProps ?? loaderIn(side)}
          containerStyle={corners}
          style={[square, corners, styles.imageStyle]}
        />
      ) : (
        Boolean(text) &&
        !picture && (
          <Text
            // Screen readers read the name beside the avatar, or its label if it can be pressed.
            aria-hidden={!emoji && !fullTitle}
            numberOfLines={1}
            style={[
              styles.title,
              inverseColor && styles.inverseTitle,
              emoji ? emojiSize(side) : initialsSize(side),
              styles.titleStyle,
            ]}
          >
            {text}
          </Text>
        )
      )}
      {status && (
        <Status
          status={status}
          containerStyle={[blocks.status, rounded === true && onCircle(side)]}
        />
      )}
      {loading && (
        <View style={[styles.loader, corners]}>
          <Loader size={side / 2} color="#fff" {...loaderProps} />
        </View>
      )}
      {hasBadge && (
        <View style={styles.badge}>
          <Icon
            name={isVerified ? "official" : "unverified"}
            color={isVerified ? "$primaryColor" : "$neutralLighterColor"}
            // Leaves half of a small picture visible.
            size={Math.min(side >= 80 ? 24 : 18, side / SCALE / 2)}
          />
        </View>
      )}
    </>
  )
  const style = [
    styles.container,
    square,
    corners,
    !emoji && (inverseColor && !picture ? styles.inverseDisc : styles.disc),
    hasBadge && styles.verified,
    styles.containerStyle,
  ]
  if (!onPress && !onLongPress) return <View style={style}>{content}</View>
  return (
    <TouchableOpacity
      testID="avatar_container"
      accessibilityLabel={accessibilityLabel || undefined}
      onPress={onPress}
      onLongPress={onLongPress}
      style={style}
    >
      {content}
    </TouchableOpacity>
  )
}

export type AvatarProps = Pick<TouchableOpacityProps, "onPress" | "onLongPress"> & {
  /** The initials are taken from it. */
  title?: string
  source?: { uri?: string | null }
  /** Width and height, before scaling with the user's text size. */
  size?: number
  /** `true` for a circle, or the corner radius. */
  rounded?: boolean | number
  /** See `Status`. */
  status?: string
  /** Shows a loader instead of the picture. */
  loading?: boolean
  loaderProps?: LoaderProps
  /** Shows white initials on a coloured background. */
  inverseColor?: boolean
  /** The title is an emoji, which is shown without a background. */
  emoji?: boolean
  /** Shows the whole title instead of its initials. */
  fullTitle?: boolean
  /** Shows a badge for verified or for unverified. Without a boolean, there is no badge. */
  isVerified?: boolean | null
  /** The name of the button for screen readers, instead of the title. */
  accessibilityLabel?: string
  /** Replaces all other content. */
  icon?: ReactElement<Pick<IconProps, "containerStyle" | "onPress" | "onLongPress">>
  containerStyle?: StyleOverride
  imageStyle?: StyleOverride
  titleStyle?: StyleOverride
}

/** Creates each object only once, because lists contain many avatars of the same size. */
const onceForEach = <Created extends object>(create: (length: number) => Created) => {
  const styles = new Map<number, Created>()
  return (length: number): Created => {
    const style = styles.get(length) ?? create(length)
    styles.set(length, style)
    return style
  }
}

const squareOf = onceForEach((side) => ({ width: side, height: side }))
const cornersOf = onceForEach((borderRadius) => ({ borderRadius }))
const loaderIn = onceForEach((side) => ({ size: side / 2 }))
const initialsSize = onceForEach((side) => ({ fontSize: side / 2.5 }))

/** Moves the status dot inwards, so that it touches the circle instead of the corner of its box. */
const onCircle = (side: number): Style => {
  const inset = Math.max(0, 0.15 * side - 5)
  return { bottom: inset, left: inset }
}

const emojiSize = (side: number): TextStyle => ({
  fontSize: isAndroid ? 0.58 * side : side,
  lineHeight: 1.2 * side,
})

const blocks = {
  container: { alignItems: "center", justifyContent: "center", flexShrink: 0 },
  disc: { backgroundColor: "$neutralLightestColor" },
  // Not used with a picture: the colour would show along the edge of the picture.
  inverseDisc: { backgroundColor: "$primaryColor" },
  verified: { marginRight: 4, marginBottom: 4 },
  title: { color: "$primaryColor", fontWeight: "500" },
  inverseTitle: { color: "#fff" },
  status: { position: "absolute", bottom: 0, left: 0 },
  loader: {
    ...StyleSheet.absoluteFill,
    // Makes the white loader visible on any picture.
    backgroundColor: "rgba(0, 18, 33, .35)",
  },
  badge: { position: "absolute", right: -4, bottom: -4 },
} satisfies StyleBlocks
