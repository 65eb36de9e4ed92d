/*
 * Lets the viewer pick one reason, describe the problem if it is the last one, and send the report
 * with the ids from the route. With a `messageUuid` the title speaks of a message, otherwise of a
 * group. `submit` shows the outcome in an alert, and only the alert after a success closes the
 * screen, so a failed report can be sent again with the same input.
 */
import { useState } from "react"
import { ScrollView } from "react-native"
import { useApi } from "@/data/hooks"
import { alerts, common, SCALE } from "@/foundation"
import { showAlert } from "@/platform/dialogs"
import { useCloseScreen, useRouteParameters } from "@/platform/navigation"
import { useAskBeforeLeaving } from "@/platform/updates"
import {
  Input,
  Radio,
  Screen,
  StickedButtons,
  type StyleBlocks,
  Text,
  TitleHeader,
  useStyles,
} from "@/ui"
import { useRadio } from "@/ui/hooks"
import { texts } from "./texts"

/** Reports a message or a room to the moderators of the service. */
export const ReportScreen = () => {
  const [styles] = useStyles([blocks])
  const { roomId, topicId, messageUuid } = useRouteParameters("ReportAbuse").props ?? {}
  const [, select, reason] = useRadio(REASONS)
  // Outlives the input, which is unmounted when another reason is chosen. The text is then sent
  // with that reason too.
  const [comment, setComment] = useState("")
  const reportAbuse = useApi("reportAbuse")

  const [isSending, setIsSending] = useState(false)
  // An empty comment gives false, so the screen can be left without a question. A written one
  // gives true, or "saving" while it is being sent.
  useAskBeforeLeaving(comment !== "" && (isSending ? "saving" : true))
  const close = useCloseScreen()

  const submit = async () => {
    setIsSending(true)
    try {
      await reportAbuse({ roomId, messageUuid, reason, comment, topicId })
      showResult(alerts.reportDoneBody(), close)
    } catch {
      showResult(alerts.reportFailedBody())
    }
    // Reached after a failure too, because the error is caught above. Otherwise the button would
    // keep loading and the report couldn't be repeated.
    setIsSending(false)
  }
  return (
    <Screen testID="report_screen">
      <TitleHeader title={messageUuid ? texts.reportMessage() : texts.reportGroup()} />
      <ScrollView keyboardShouldPersistTaps="handled">
        <Text style={styles.explanation}>{texts.explanatoryText()}</Text>
        {(Object.keys(REASONS) as Reason[]).map((option) => (
          <Radio
            key={option}
            testID={option}
            size={22}
            isChecked={option === reason}
            onChange={() => select(option)}
            containerStyle={blocks.reason}
          >
            <Text style={styles.reasonText}>{texts[option]()}</Text>
          </Radio>
        ))}
        {reason === "otherOption" && (
          <Input
            autoFocus
            multiline
            selectTextOnFocus
            defaultValue={comment}
            placeholder={texts.inputPlaceholder()}
            accessibilityLabel={texts.inputPlaceholder()}
            onChangeText={setComment}
            containerStyle={blocks.comment}
            inputStyle={blocks.commentText}
          />
        )}
      </ScrollView>
      <StickedButtons buttons={[{ title: texts.submit(), action: submit, loading: isSending }]} />
    </Screen>
  )
}

/** The names are defined by the service. The first reason is preselected. */
const REASONS = {
  spamOption: true,
  abusiveOption: false,
  violationOption: false,
  otherOption: false,
}
/**
 * Each of these names is also looked up in `texts`, so a new reason needs a label under the same
 * name.
 */
type Reason = keyof typeof REASONS

/**
 * After a failure no `onPress` is passed, so the button has nothing to run and the report stays
 * open.
 */
const showResult = (message: string, onPress?: () => unknown) =>
  showAlert({ title: common.report(), message, buttons: [{ label: common.ok(), onPress }] })

const blocks = {
  explanation: {
    paddingVertical: 12,
    paddingHorizontal: 16,
    backgroundColor: "$neutralLightestColor",
    color: "$secondaryColor",
    fontSize: "$smallUpFontSize",
  },
  reason: { gap: 12, minHeight: 48, marginVertical: 0, paddingVertical: 8, paddingHorizontal: 16 },
  reasonText: { color: "$darkColor", fontSize: "$middleFontSize" },
  comment: { paddingHorizontal: 16 },
  commentText: { minHeight: 90 * SCALE },
} satisfies StyleBlocks
