import type { ReactNode } from "react"
import { useApi } from "@/data/hooks"
import type { Room } from "@/data/protocol"
import { alertFailure, failureAlert, OpenAppType, openApp, TextType } from "@/foundation"
import {
  Collapse,
  ParsedText,
  SettingsSection,
  type StyleBlocks,
  SwitchRow,
  type TextPressEvent,
} from "@/ui"
import type { Earnings } from "./useEarnings"

/** A paid feature of a room with its switch. */
export const Feature = ({
  title,
  description,
  roomId,
  isOn,
  disabled,
  toChanges,
  isFirst = false,
  options,
  children,
}: FeatureProps) => {
  const updateRoom = useApi("updateRoom")
  return (
    <SettingsSection accessibilityLabel={title} isSeparated={!isFirst}>
      <SwitchRow
        text={title}
        value={isOn}
        onChange={(isOn) => alertFailure(updateRoom({ id: roomId, ...toChanges(isOn) }))}
        disabled={disabled}
        testID="toggle"
      />
      <ParsedText onPress={writeMail} style={blocks.description}>
        {description}
      </ParsedText>
      {options && (
        <Collapse isOpen={isOn} containerStyle={blocks.options}>
          {options}
        </Collapse>
      )}
      {children}
    </SettingsSection>
  )
}

type FeatureProps = {
  title: string
  description: string
  roomId: string
  isOn: boolean
  disabled: boolean
  /** Returns the settings of the room that switch the feature on or off. */
  toChanges: (
    isOn: boolean,
  ) => Partial<Pick<Room, "paymentRule" | "isFree" | "donationsOn" | "paidLikesOn">>
  isFirst?: boolean
  /** Only shown while the feature is on. */
  options?: ReactNode
  children?: ReactNode
}

/** The properties of each section of the screen. */
export type SectionProps = { room: Room; isEditable: boolean; earnings: Earnings }

/** For the address of the support in the descriptions. */
const writeMail = ({ type, word }: TextPressEvent) => {
  if (type === TextType.EMAIL)
    openApp(OpenAppType.EMAIL, { recipients: [word] }).catch(failureAlert)
}

const blocks = {
  description: {
    paddingHorizontal: 16,
    paddingBottom: 8,
    color: "$neutralColor",
    fontSize: "$smallUpFontSize",
  },
  options: {
    transitionDuration: "500ms",
    transitionTimingFunction: "cubic-bezier(0.83, 0, 0.17, 1)",
  },
} satisfies StyleBlocks
