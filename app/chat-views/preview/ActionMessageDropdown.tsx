/*
 * Draws a compact bar from whichever parts the caller passes: pictures and buttons at the left,
 * text in the middle, a close button at the right. The parts don't exclude one another, so passing
 * both an icon and a user shows both. The bar keeps no state of its own: visibility and content
 * belong to the caller, who has to hide or unmount it in answer to `onClose`.
 */
import { View } from "react-native"
import type { User } from "@/data/protocol"
import { common, MessageType, SCALE } from "@/foundation"
import { keepingFocus } from "@/platform/inputs"
import {
  Avatar,
  Icon,
  type IconProps,
  ParsedText,
  type StyleBlocks,
  type StyleOverride,
  Text,
  useStyles,
  VoiceButton,
} from "@/ui"
import { AttachmentPreview, type PreviewedAttachment } from "./AttachmentPreview"

/** A message in two lines, for example the one being replied to, edited or pinned. */
export const ActionMessageDropdown = ({
  isVisible = false,
  iconName,
  iconSize,
  iconColor = "$primaryColor",
  user,
  type,
  title,
  subTitle,
  message,
  meta,
  attachments,
  isBlurAttachment,
  isFixed = true,
  onClose,
  containerStyle,
  iconContainerStyle,
  titleStyle,
  messageStyle,
}: ActionMessageDropdownProps) => {
  // The caller's styles go in under the same names as the default blocks, and the view reads them
  // by those names. A block and its prop must be renamed together.
  const [styles] = useStyles([
    blocks,
    { containerStyle, iconContainerStyle, titleStyle, messageStyle },
  ])
  // This return stands after `useStyles` because React needs the same hooks to run in each render,
  // also while the bar is hidden.
  if (!isVisible) return null
  // An empty list of attachments counts as none, since its first element is tested and not the
  // array.
  return (
    <View style={[isFixed && styles.above, styles.containerStyle]}>
      {iconName && (
        <View testID="action_message_icon" style={styles.iconContainerStyle}>
          <Icon name={iconName} size={iconSize} noScale color={iconColor} />
        </View>
      )}
      {user && <Avatar rounded size={38} title={user.visibleAs} source={{ uri: user.avatar }} />}
      {attachments?.[0] && (
        <AttachmentPreview attachments={attachments} isBlurred={isBlurAttachment} />
      )}
      {type === MessageType.VOICE && <VoiceButton />}
      <View testID="action_message_container" style={styles.texts}>
        {Boolean(title || subTitle) && (
          <View style={styles.line}>
            <Text numberOfLines={1} style={styles.titleStyle}>
              {title}
            </Text>
            {subTitle && <Text numberOfLines={1}>{subTitle}</Text>}
          </View>
        )}
        <View style={styles.line}>
          <ParsedText disableCallback numberOfLines={1} style={styles.messageStyle}>
            {message}
          </ParsedText>
          {meta && (
            <Text numberOfLines={1} style={styles.meta}>
              {meta}
            </Text>
          )}
        </View>
      </View>
      {onClose && (
        <View {...keepingFocus}>
          <Icon
            testID="close_button"
            accessibilityLabel={common.close()}
            name="cross-bold"
            color="$neutralColor"
            onPress={onClose}
          />
        </View>
      )}
    </View>
  )
}

export type ActionMessageDropdownProps = {
  /**
   * Defaults to false, so a caller that leaves it out sees nothing.
   */
  isVisible?: boolean
  iconName?: IconProps["name"]
  iconSize?: number
  iconColor?: string
  /** The person whose picture is shown at the left. */
  user?: Pick<User, "visibleAs" | "avatar">
  /**
   * Only `VOICE` has an effect here: it adds the voice button.
   */
  type?: MessageType
  title?: string
  /** Shown beside the title. */
  subTitle?: string
  /** The stored text, with mentions as tokens. */
  message?: string
  /** Shown beside the message. */
  meta?: string
  /** Only the first one is shown. */
  attachments?: readonly PreviewedAttachment[]
  isBlurAttachment?: boolean
  /** The preview floats above its position instead of taking space there. */
  isFixed?: boolean
  onClose?: () => void
  containerStyle?: StyleOverride
  iconContainerStyle?: StyleOverride
  titleStyle?: StyleOverride
  messageStyle?: StyleOverride
}

/**
 * `above` puts the bottom edge of the bar at the top edge of its parent, so it grows upwards.
 * `minWidth: 0` in `texts` lets long lines shrink and be cut instead of pushing out the close
 * button. The icon's radius of 19 is half of 38, which makes a circle as wide as the avatar.
 */
const blocks = {
  above: { position: "absolute", right: 0, bottom: "100%", left: 0 },
  containerStyle: {
    flexDirection: "row",
    alignItems: "center",
    gap: 10,
    minHeight: 50 * SCALE,
    paddingVertical: 6,
    paddingHorizontal: 12,
    backgroundColor: "$neutralLightestColor",
  },
  iconContainerStyle: {
    width: 38,
    height: 38,
    alignItems: "center",
    justifyContent: "center",
    borderRadius: 19,
    backgroundColor: "#fff",
  },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  line: { flexDirection: "row", alignItems: "baseline", gap: 6 },
  titleStyle: { flexShrink: 1, color: "$primaryColor", fontWeight: "800" },
  messageStyle: { flexShrink: 1, color: "$darkColor", fontSize: "$smallUpFontSize" },
  meta: { color: "$neutralColor", fontSize: "$tinyFontSize" },
} satisfies StyleBlocks
