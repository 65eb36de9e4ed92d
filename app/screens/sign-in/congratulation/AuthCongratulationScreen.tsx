/*
 * Starts the session after the verification, when the user presses the button. `submit` runs
 * `startSession` with the method and the token from the route, and sorts what comes back: a
 * session that is open elsewhere can be taken over, any other refusal is shown in an alert.
 * `SignInScreen` gets the same `submit` as `retry`, so it can repeat the start without the user.
 */
import { useApiWithState } from "@/data/hooks"
import { Api } from "@/data/services"
import { AUTH_METHOD, SCALE } from "@/foundation"
import { ignoreUnreachable } from "@/platform/analytics"
import { Picture } from "@/platform/drawing"
import { useRouteParameters } from "@/platform/navigation"
import { askToTakeOver, isOpenElsewhere } from "@/screens/session"
import { Button, type StyleBlocks, Text, useStyles } from "@/ui"
import { Logo } from "../Logo"
import { refusalAlert } from "../refusal"
import { SignInScreen } from "../SignInScreen"
import { readOrigin, reportOrigin } from "./origin"
import { texts } from "./texts"
import verified from "./verified.svg"

/**
 * The last screen of the sign-in. `followSession` opens the next one when the session has started.
 */
export const AuthCongratulationScreen = () => {
  const [styles] = useStyles([blocks])
  const { method = AUTH_METHOD, token } = useRouteParameters("AuthCongratulation")
  const [start, loading, failure] = useApiWithState(startSession)
  const submit = async () => {
    // The error arrives as the second item of the result instead of being thrown, so both cases
    // are handled here. After a success there is nothing left to do.
    const [, refusal] = await start(method, token)
    if (isOpenElsewhere(refusal)) askToTakeOver(Api.getInstance())
    else if (refusal) refusalAlert(refusal)
  }
  return (
    <SignInScreen
      failure={failure}
      retry={submit}
      footer={
        <Button
          color="primary"
          testID="next_button"
          title={texts.buttonActionText()}
          onPress={submit}
          loading={loading}
          buttonStyle={blocks.button}
          titleStyle={blocks.buttonTitle}
        />
      }
    >
      <Logo size={50 * SCALE} />
      <Text h3 testID="congratulations_headline" style={styles.headline}>
        {texts.headline()}
      </Text>
      <Text h4 testID="congratulations_message" style={styles.message}>
        {texts.message()}
      </Text>
      <Picture address={verified} resizeMode="contain" style={styles.picture} />
    </SignInScreen>
  )
}

/**
 * If `initSession` fails, the error reaches `submit` and nothing has been reported. Another
 * attempt then reads the origin again and reports it once the session has started.
 */
const startSession = async (method: string, token?: string): Promise<void> => {
  const origin = await readOrigin()
  await Api.getInstance().initSession({ token })
  // Has its own `catch`, which handles a failed report separately from a failed start of the
  // session.
  if (method === "phone")
    await reportOrigin(origin).catch(ignoreUnreachable("report who has invited the user"))
}

/**
 * The automatic margins of the picture share the free height of the content, so it stands in the
 * middle between the message and the footer.
 */
const blocks = {
  headline: { marginTop: 24, color: "$darkColor", textAlign: "center" },
  message: { marginTop: 8, color: "$secondaryColor", textAlign: "center" },
  picture: { alignSelf: "center", width: "80%", maxWidth: 320, marginVertical: "auto" },
  button: { minHeight: 50 },
  buttonTitle: { fontWeight: "bold", textTransform: "uppercase" },
} satisfies StyleBlocks
