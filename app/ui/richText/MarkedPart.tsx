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
  /** Of the person whom a mention names. */
  name?: string
  onPress?: (event: TextPressEvent) => void
  onLongPress?: (press: GestureResponderEvent) => void
  isSilent?: boolean
  style?: StyleProp<TextStyle>
}

/** What stands out from the text around it, and can be pressed if that leads somewhere. */
export const MarkedPart = (props: Props) => {
  const { mark, name, onPress, isSilent, ...rest } = props
  switch (mark.kind) {
    case "mention": {
      const openProfile = () => Navigation.navigate("MemberProfile", { id: mark.id! })
      return <Part {...rest} text={`@${name}`} onPress={isSilent ? undefined : openProfile} />
    }
    // Patient records have no screen here, so there is nothing to open.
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

/** A long press shares it. Browsers allow that only once the finger is lifted. */
const Link = (props: PartProps) => {
  const isHeld = useRef(false)
  const shareHeld = () => {
    if (isHeld.current) distribute(DistributeType.SHARE, { message: props.text })
    isHeld.current = false
  }
  const hold = () => {
    isHeld.current = true
  }
  return <Part {...props} onLongPress={hold} onPressOut={shareHeld} />
}

/** Names may run another way than the text around them. The types don't know this property. */
const ownDirection = { dir: "auto" }

const inline = createStyle({ display: "inline" })
// Otherwise the blank at the end of a line is underlined too.
const trimmed = createStyle({ whiteSpaceCollapse: "preserve-breaks" })
