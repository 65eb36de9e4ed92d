import { useRef } from "react"
import type { GestureResponderEvent, StyleProp, TextStyle } from "react-native"
import { DistributeType, distribute, TextType } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { Text } from "../components/Text"
import { TouchableOpacity } from "../components/Touchable"
import { createStyle } from "../theme/styles"
import type { Mark } from "./markText"

export type TextPressEvent = { type: TextType; word: string }

type Props = {
  mark: Mark
  /** The name of a mentioned user. */
  name?: string
  onPress?: (event: TextPressEvent) => void
  onLongPress?: (press: GestureResponderEvent) => void
  isSilent?: boolean
  style?: StyleProp<TextStyle>
}

/** A highlighted part of a text. It can be pressed if there is something to open. */
export const MarkedPart = (props: Props) => {
  const { mark, name, onPress, isSilent, ...rest } = props
  switch (mark.kind) {
    case "mention": {
      const openProfile = () => Navigation.navigate("MemberProfile", { id: mark.id! })
      return <Part {...rest} text={`@${name}`} onPress={isSilent ? undefined : openProfile} />
    }
    // The client has no screen for patient records.
    case "patient":
      return <Part text={`*${mark.name}`} style={rest.style} />
    case "found":
    case "line":
      return <Part text={mark.text} style={rest.style} />
    default: {
      const event = { type: TYPES[mark.kind], word: mark.text }
      const report = onPress && !isSilent ? () => onPress(event) : undefined
      const Word = mark.kind === "link" ? Link : Part
      return <Word {...rest} text={mark.text} onPress={report} />
    }
  }
}

const TYPES = {
  link: TextType.URL,
  email: TextType.EMAIL,
  phone: TextType.PHONE,
  hashtag: TextType.HASH,
}

type PartProps = Pick<Props, "onLongPress" | "style"> & {
  text: string
  onPress?: () => void
  onPressOut?: () => void
}

const Part = ({ text, onPress, onLongPress, onPressOut, style }: PartProps) => {
  const part = (
    <Text {...ownDirection} style={[trimmed, style]}>
      {text}
    </Text>
  )
  if (!onPress) return part
  return (
    <TouchableOpacity
      accessibilityRole="link"
      onPress={onPress}
      onLongPress={onLongPress}
      onPressOut={onPressOut}
      style={inline}
    >
      {part}
    </TouchableOpacity>
  )
}

/** A long press shares the link. Browsers allow sharing only after the finger is lifted. */
const Link = (props: PartProps) => {
  const isLongPress = useRef(false)
  const shareAfterLongPress = () => {
    if (isLongPress.current) distribute(DistributeType.SHARE, { message: props.text })
    isLongPress.current = false
  }
  const startLongPress = () => {
    isLongPress.current = true
  }
  return <Part {...props} onLongPress={startLongPress} onPressOut={shareAfterLongPress} />
}

/**
 * Names can have another text direction than their surroundings. React Native's types lack `dir`.
 */
const ownDirection = { dir: "auto" }

const inline = createStyle({ display: "inline" })
// Prevents an underlined space at the end of a line.
const trimmed = createStyle({ whiteSpaceCollapse: "preserve-breaks" })
