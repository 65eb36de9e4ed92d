/*
 * Takes the code from typing or from an SMS and passes it to useVerification once it is complete,
 * while a code given by the route only fills the field at first. Resending clears the previous
 * attempt, restarts the countdown and listens for the next SMS before the request goes out. An
 * error of the verification appears below the field and a refused resend in a dialog. Failures of
 * both requests are also handed to SignInScreen.
 */
import { useCallback, useEffect, useRef, useState } from "react"
import { type TextInput, View } from "react-native"
import { useApiWithState } from "@/data/hooks"
import { twoDigits } from "@/foundation"
import { selectText } from "@/platform/inputs"
import { Navigation, useFocusEffect, useRouteParameters } from "@/platform/navigation"
import { listenOTP, removeOTPListener } from "@/platform/smsCode"
import { Button, CODE_LENGTH, CodeField, readCode, type StyleBlocks, Text, useStyles } from "@/ui"
import { useLatest } from "@/ui/hooks"
import { localizeTime, refusalAlert } from "../refusal"
import { requestCode } from "../requestCode"
import { SignInScreen } from "../SignInScreen"
import { texts } from "./texts"
import { useCountdown } from "./useCountdown"
import { useVerification } from "./useVerification"

/** Asks for the code that was sent to the phone number. The last digit starts the verification. */
export const AuthPhoneVerificationScreen = () => {
  const [styles] = useStyles([blocks])
  const { recipient = "", code: given = "" } = useRouteParameters("AuthVerification")
  useEffect(() => {
    // A link can open this screen, but doesn't contain the number.
    if (!recipient) Navigation.replace("AuthMethod", { method: "phone" })
  }, [recipient])
  // The route's code is read at the first render only, so a later change of it doesn't overwrite
  // what the user has typed.
  const [code, setCode] = useState(() => readCode(given))
  const field = useRef<TextInput>(null)
  const { verify, replaceCode, loading, error, failure } = useVerification(recipient)
  // The field lost the focus when the code was complete. It gets it back with the text selected,
  // so that the next digit replaces the rejected code.
  useEffect(() => {
    if (!error || !field.current) return
    field.current.focus()
    selectText(field.current)
  }, [error])
  const [secondsLeft, startCountdown, stopCountdown] = useCountdown(30)
  const [request, , notSent] = useApiWithState(requestCode)

  const enter = (next: string) => {
    setCode(next)
    // An incomplete code is only stored. If four digits are needed, "123" ends here and "1234"
    // goes on to the verification.
    if (next.length < CODE_LENGTH) return
    field.current?.blur()
    verify(next)
  }
  // Reading an SMS can outlast many renders. The reference leads it to the latest enter, while
  // readSms itself can stay the same function.
  const enterFromSms = useLatest(enter)
  const readSms = useCallback(async () => {
    // If no message comes, the empty text yields no digits, and the length check below ignores it.
    const sent = readCode((await listenOTP()) ?? "")
    if (sent.length === CODE_LENGTH) enterFromSms.current(sent)
  }, [enterFromSms])
  useFocusEffect(
    useCallback(() => {
      // Listens only while the screen has the focus. This relies on readSms staying the same, or a
      // render could end the listening and start it again.
      readSms()
      return removeOTPListener
    }, [readSms]),
  )

  const resend = async () => {
    setCode("")
    // Withdraws the previous attempt, so that neither its error nor its result affects the new
    // code.
    replaceCode()
    field.current?.focus()
    startCountdown()
    // A call of listenOTP delivers one message at most, so the next code needs a new one. It comes
    // before the request, or a quick SMS could be missed.
    readSms()
    const [, refusal] = await request(recipient)
    if (!refusal) return
    // The request has failed, so the user needn't wait out the 30 seconds before trying again.
    stopCountdown()
    refusalAlert(refusal)
  }
  return (
    <SignInScreen failure={failure ?? notSent}>
      <Text h4 testID="headline_phone_message" style={styles.headline}>
        {texts.headlinePhone()}
      </Text>
      <Text h4 testID="recipient" style={styles.recipient}>
        {recipient}
      </Text>
      <Button
        type="clear"
        color="primary"
        testID="wrong_number_button"
        title={texts.buttonPhoneText()}
        onPress={changeNumber}
      />
      <CodeField
        ref={field}
        code={code}
        onChange={enter}
        onSubmit={() => code.length === CODE_LENGTH && verify(code)}
        isBusy={loading}
        label={`${texts.headlinePhone()} ${recipient}`}
      />
      <View style={styles.resendRow}>
        {secondsLeft !== undefined && (
          <Text style={styles.countdown}>{`00:${twoDigits(secondsLeft)}`}</Text>
        )}
        <Button
          type="clear"
          color="primary"
          testID="resend_text_button"
          title={texts.buttonResendText()}
          onPress={resend}
          disabled={secondsLeft !== undefined}
          disabledStyle={blocks.disabled}
          disabledTitleStyle={blocks.disabledTitle}
        />
      </View>
      {error && (
        <Text testID="error_message" role="alert" style={styles.error}>
          {localizeTime(error)}
        </Text>
      )}
    </SignInScreen>
  )
}

/**
 * Names the form instead of going back, because a link may have opened this screen without the
 * form before it.
 */
const changeNumber = () => Navigation.navigate("AuthMethod", { method: "phone" })

const blocks = {
  headline: { marginTop: 24, color: "$secondaryColor", textAlign: "center" },
  recipient: { marginTop: 4, color: "$darkColor", fontWeight: "bold", textAlign: "center" },
  resendRow: { alignItems: "center", marginTop: 24 },
  countdown: { color: "$secondaryColor", fontVariant: ["tabular-nums"] },
  disabled: { opacity: 0.5 },
  disabledTitle: { color: "$primaryColor" },
  error: {
    marginTop: 16,
    color: "$errorColor",
    fontSize: "$middleFontSize",
    lineHeight: 22,
    textAlign: "center",
  },
} satisfies StyleBlocks
