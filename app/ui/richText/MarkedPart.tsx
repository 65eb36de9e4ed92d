import { useRef } from "react"
import { type GestureResponderEvent, Keyboard, type StyleProp, type TextStyle } from "react-native"
import { useGetViewer } from "@/data/hooks"
import { DistributeType, distribute, TextType, UserType } from "@/foundation"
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
      const openProfile = () => Navigation.navigate("MemberProfile", { id: mark.id })
      return <Part {...rest} text={`@${name}`} onPress={isSilent ? undefined : openProfile} />
    }
    case "patient":
      return <Patient {...props} />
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
    <Text {...ownDirection} style={style}>
      {text}
    </Text>
  )
  if (!onPress) return part
  return (
    <TouchableOpacity
      accessibilityRole="link"
      {...{ onPress, onLongPress, onPressOut }}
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

/** Only the patient and those who treat patients may open the record. */
const Patient = ({ mark, ...rest }: Props) => {
  const { data: viewer } = useGetViewer(false)
  const isAllowed = viewer && (viewer.id === mark.id || MEDICAL_STAFF.includes(viewer.type))
  const openRecord = () => {
    Keyboard.dismiss()
    Navigation.navigate("PatientProfile", { id: mark.id })
  }
  return <Part {...rest} text={`*${mark.name}`} onPress={isAllowed ? openRecord : undefined} />
}

const MEDICAL_STAFF: readonly UserType[] = [UserType.DOCTOR, UserType.CLINICAL_STAFF]

/** Names may run another way than the text around them. The types don't know this property. */
const ownDirection = { dir: "auto" }

const inline = createStyle({ display: "inline" })
