import { useEffect, useRef, useState } from "react"
import { View } from "react-native"
import { common } from "@/foundation"
import { AnimatedView } from "../animations"
import { Icon, type IconProps } from "../icons"
import { type StyleBlocks, type StyleOverride, useStyles } from "../theme"
import { Text } from "./Text"
import { WaitingForNetwork } from "./WaitingForNetwork"

export enum TypeTipMessage {
  Error = "Error",
  Saved = "Saved",
  Network = "Network",
  Success = "Success",
  Warning = "Warning",
}

/**
 * A banner that reports the result of an action. The parent hides it; the last text stays during
 * the exit animation.
 */
export const TipMessage = ({
  type,
  message,
  iconName,
  isVisible = false,
  isSlideDown = false,
  showPlaceholder = true,
  duration = 300,
  delay = 0,
  style,
  textStyle,
}: TipMessageProps) => {
  const [styles] = useStyles([blocks, { style, textStyle }])
  const [isDrawn, setIsDrawn] = useState(isVisible)
  if (isVisible && !isDrawn) setIsDrawn(true)
  useEffect(() => {
    if (isVisible) return
    const timer = setTimeout(() => setIsDrawn(false), delay + duration)
    return () => clearTimeout(timer)
  }, [isVisible, delay, duration])

  const shown = useRef<Shown>({})
  if (isVisible) shown.current = { type, message, iconName }
  const { icon, text } = contentOf(shown.current)
  return (
    // Stays while it is empty, because screen readers may ignore a region that appears with its text.
    <View
      role={(shown.current.type ?? type) === TypeTipMessage.Error ? "alert" : "status"}
      style={isDrawn ? styles.region : styles.emptyRegion}
    >
      {isDrawn && (
        <AnimatedView
          animation={(isVisible ? ENTRY : EXIT)[`${isSlideDown}`]}
          duration={duration}
          delay={delay}
          style={styles.style}
        >
          {showPlaceholder && icon && <Icon size={22} {...icon} />}
          {shown.current.type === TypeTipMessage.Network ? (
            <WaitingForNetwork numberOfLines={undefined} style={styles.textStyle} />
          ) : (
            Boolean(text) && <Text style={styles.textStyle}>{text}</Text>
          )}
        </AnimatedView>
      )}
    </View>
  )
}

type Shown = {
  type?: TypeTipMessage
  /** Ignored if the type has its own text. */
  message?: string
  /** Used if `type` is not set. */
  iconName?: IconProps["name"]
}

export type TipMessageProps = Shown & {
  isVisible?: boolean
  /** Enters from above and leaves upwards. By default, it enters from below. */
  isSlideDown?: boolean
  /** Shows the icon. */
  showPlaceholder?: boolean
  /** Duration of the entrance and exit animations in ms. */
  duration?: number
  delay?: number
  style?: StyleOverride
  textStyle?: StyleOverride
}

const ENTRY = { true: "fadeInDown", false: "fadeInUp" } as const
const EXIT = { true: "fadeOutUp", false: "fadeOutDown" } as const

const ICONS: Record<TypeTipMessage, IconProps> = {
  Error: { name: "error-orange" },
  Warning: { name: "warning", color: "$warningColor" },
  Success: { name: "check-success", color: "$successColor" },
  Saved: { name: "check-success", color: "$successColor" },
  Network: { name: "globe-bold", color: "$primaryColor", size: undefined },
}

const contentOf = ({ type, message, iconName }: Shown): { icon?: IconProps; text?: string } => {
  if (type) {
    return { icon: ICONS[type], text: type === TypeTipMessage.Saved ? common.saved() : message }
  }
  return message ? { icon: iconName && { name: iconName }, text: message } : {}
}

const blocks = {
  // Lets `style` place the banner in the parent.
  region: { position: "static", zIndex: "auto" },
  emptyRegion: { position: "absolute" },
  style: {
    flexDirection: "row",
    alignItems: "center",
    gap: 10,
    paddingVertical: 10,
    paddingHorizontal: 16,
    backgroundColor: "$lightColor",
  },
  textStyle: {
    flexShrink: 1,
    color: "$secondaryColor",
    fontSize: "$smallUpFontSize",
    lineHeight: 19,
  },
} satisfies StyleBlocks
