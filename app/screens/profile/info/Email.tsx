import { View } from "react-native"
import { string } from "yup"
import { useApi, useApiWithState } from "@/data/hooks"
import type { User } from "@/data/protocol"
import {
  common,
  EMAIL_DUPLICATE_EXCEPTION,
  EMAIL_REG_EXP,
  failureMessage,
  user as userTexts,
} from "@/foundation"
import { showAlert } from "@/platform/dialogs"
import { HttpError } from "@/platform/http"
import { editValue } from "@/screens/edit"
import { type Banner, Icon, type StyleBlocks, Text, TypeTipMessage, useStyles } from "@/ui"
import { PrivacyHint } from "../PrivacyHint"
import { ValueLine } from "../ValueLine"
import { texts } from "./texts"

/** The viewer's e-mail address, which the service verifies. */
export const Email = ({ user: { email, emailVerified }, showBanner }: EmailProps) => {
  const updateProfile = useApi("updateProfile")
  const isUnverified = Boolean(email) && !emailVerified
  const save = async (address: string) => {
    if (email && emailVerified && !(await confirmChange())) return false
    try {
      await updateProfile({ email: address })
    } catch (failure) {
      const reason = failure instanceof HttpError && failure.response?.data?.error
      if (reason !== EMAIL_DUPLICATE_EXCEPTION) throw failure
      throw new Error(texts.duplicateEmail({ email: address }))
    }
    showBanner({ type: TypeTipMessage.Success, message: texts.pleaseVerifyEmail() })
  }
  const edit = () =>
    editValue({
      title: userTexts.email(),
      value: email ?? "",
      schema: addressSchema,
      isSame: (initial, current) => initial === current.trim().toLowerCase(),
      inputProps: { autoComplete: "email", keyboardType: "email-address", autoCapitalize: "none" },
      renderHint: () => isUnverified && <NotVerified />,
      save,
    })
  return (
    <>
      <ValueLine
        headlineText={userTexts.email()}
        hint={<PrivacyHint />}
        text={email || "-"}
        onPress={edit}
      />
      {isUnverified && (
        <View style={blocks.unverified}>
          <NotVerified showBanner={showBanner} />
        </View>
      )}
    </>
  )
}

type EmailProps = { user: User; showBanner: (banner: Banner) => void }

/** With `showBanner`, the user can request another mail. */
const NotVerified = ({ showBanner }: { showBanner?: (banner: Banner) => void }) => {
  const [styles] = useStyles([blocks])
  const setEmail = useApi("setEmail")
  const [repeatMail, isSending] = useApiWithState(setEmail)
  const resend = async () => {
    const [, failure] = await repeatMail()
    showBanner?.(
      failure
        ? { type: TypeTipMessage.Error, message: failureMessage(failure) }
        : { type: TypeTipMessage.Success, message: texts.sentVerificationEmail() },
    )
  }
  return (
    <View style={styles.notVerified}>
      <Icon name="warning" color="$warningColor" />
      <Text style={styles.text}>{common.notVerified()}</Text>
      {showBanner && (
        <Text
          role="link"
          aria-disabled={isSending}
          onPress={isSending ? undefined : resend}
          style={[styles.text, !isSending && styles.link]}
        >
          {common.resendEmail()}
        </Text>
      )}
    </View>
  )
}

/** Asks the user, because a new address has to be verified again. */
const confirmChange = (): Promise<boolean> =>
  new Promise((resolve) =>
    showAlert({
      title: texts.alertChangeEmailTitle(),
      message: texts.alertChangeEmailText(),
      buttons: [
        { label: common.cancel(), role: "cancel", onPress: () => resolve(false) },
        { label: common.ok(), onPress: () => resolve(true) },
      ],
    }),
  )

const addressSchema = string()
  .trim()
  .lowercase()
  .required(() => texts.incorrectEmail())
  .matches(EMAIL_REG_EXP, () => texts.incorrectEmail())

const blocks = {
  unverified: { paddingBottom: 10, paddingHorizontal: 16 },
  notVerified: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", gap: 8 },
  text: { color: "$neutralColor", fontSize: "$smallUpFontSize" },
  link: { paddingVertical: 10, color: "$primaryColor" },
} satisfies StyleBlocks
