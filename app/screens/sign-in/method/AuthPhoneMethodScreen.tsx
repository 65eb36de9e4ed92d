/*
 * Turns the input into an international phone number, requests a code for it and passes the same
 * number on to the verification. The number exists only while the input is valid, and the button
 * is disabled without it. The last requested number is remembered, so that `SignInScreen` repeats
 * a request only while the input still contains that number.
 */
import { useState } from "react"
import { useApiWithState } from "@/data/hooks"
import {
  common,
  openOwnPage,
  phoneNumberToInternationalFormat,
  SCALE,
  TERMS_URL,
} from "@/foundation"
import { Navigation, useScreenFocus } from "@/platform/navigation"
import { Button, InputPhone, type PhoneInputValue, type StyleBlocks, Text, useStyles } from "@/ui"
import { Logo } from "../Logo"
import { refusalAlert } from "../refusal"
import { requestCode } from "../requestCode"
import { SignInScreen } from "../SignInScreen"
import { texts } from "./texts"

/** Asks for the phone number and requests a code by SMS. */
export const AuthPhoneMethodScreen = () => {
  const [styles] = useStyles([blocks])
  const [value, setValue] = useState<PhoneInputValue>()
  const [request, loading, failure] = useApiWithState(requestCode)
  const { isFocused } = useScreenFocus()
  // A calling code of 1 and the phone 2025550123 are joined to "+12025550123" before the
  // conversion.
  const recipient = value?.isPhoneValid
    ? phoneNumberToInternationalFormat(`+${value.callingCode}${value.phone}`)
    : undefined
  // If the user edits the number after a failure, it differs from this one and `retry` becomes
  // undefined, so the pending repetition does nothing.
  const [requested, setRequested] = useState<string>()
  const submit = async () => {
    // The keyboard and `retry` call this too, and they aren't stopped by the disabled button.
    if (loading || !recipient) return
    setRequested(recipient)
    // `recipient` is the number from the time of the call. Even if the input is edited during the
    // request, the verification gets the number to which the code was requested.
    const [, refusal] = await request(recipient)
    if (refusal) refusalAlert(refusal)
    // The user may have gone back meanwhile.
    else if (isFocused()) Navigation.navigate("AuthVerification", { recipient, method: "phone" })
  }
  return (
    <SignInScreen
      failure={failure}
      // A number that is only half corrected can belong to another person.
      retry={recipient === requested ? submit : undefined}
      footer={
        <>
          <Text testID="terms_message" style={styles.terms}>
            {texts.terms()}
          </Text>
          <Button
            type="clear"
            color="primary"
            testID="terms_button"
            title={common.terms()}
            onPress={() => openOwnPage(TERMS_URL)}
            titleStyle={blocks.termsButtonTitle}
          />
          <Button
            color="primary"
            testID="go_button"
            title={texts.buttonActionText()}
            onPress={submit}
            loading={loading}
            disabled={!recipient}
            containerStyle={blocks.go}
            buttonStyle={blocks.goButton}
            titleStyle={blocks.goTitle}
          />
        </>
      }
    >
      <Logo size={50 * SCALE} />
      <Text h3 testID="headline_phone_message" style={styles.headline}>
        {texts.headlinePhone()}
      </Text>
      <InputPhone view="primary" onSetValue={setValue} onSubmitEditing={submit} />
    </SignInScreen>
  )
}

/**
 * The styles of the buttons are passed to `Button` directly from here, those of the texts through
 * `useStyles`.
 */
const blocks = {
  headline: { marginTop: 16, marginBottom: 24, color: "$darkColor", textAlign: "center" },
  terms: { color: "$secondaryColor", fontSize: "$smallFontSize", textAlign: "center" },
  termsButtonTitle: { fontSize: "$smallFontSize" },
  go: { marginTop: 12 },
  goButton: { minHeight: 50 },
  goTitle: { fontWeight: "bold", textTransform: "uppercase" },
} satisfies StyleBlocks
