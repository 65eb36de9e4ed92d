/*
 * Asks for an email address, saves it and moves on to whichever screen `getSettingRoute` names
 * next. The button stays disabled until the address matches `EMAIL_REG_EXP`; the schema only
 * demands that there is one. A refusal by the service comes back as an error of the field.
 */
import { useState } from "react"
import { object, string } from "yup"
import { useGetViewer } from "@/data/hooks"
import { Api } from "@/data/services"
import { common, EMAIL_REG_EXP, failureMessage, user } from "@/foundation"
import { HttpError } from "@/platform/http"
import { Navigation } from "@/platform/navigation"
import { getSettingRoute } from "@/screens/session"
import {
  FieldError,
  FormScreen,
  InputWithLabel,
  type StyleBlocks,
  Text,
  useForm,
  useStyles,
} from "@/ui"
import { texts } from "./texts"

/** A step of setting up an account. */
export const SettingsEmailScreen = () => {
  const [styles] = useStyles([blocks])
  // Keeps the viewer of the first render, so later changes of the stored user don't affect this
  // step.
  const [viewer] = useState(useGetViewer(false).data)
  const form = useForm(schema, { email: viewer?.email ?? "" })
  return (
    <FormScreen
      form={form}
      title={texts.headline()}
      testID="settings_email_screen"
      submitTitle={common.next()}
      disabled={!EMAIL_REG_EXP.test(form.values.email)}
      onSubmit={async ({ email }) => {
        // Comes first because it throws on failure, which keeps the user on this screen.
        await saveEmail(email)
        await Navigation.navigate(await getSettingRoute({ name: viewer?.name ?? "" }))
      }}
    >
      <Text style={styles.explanation}>{texts.explanation()}</Text>
      <InputWithLabel
        {...form.field("email")}
        title={user.email()}
        autoComplete="email"
        keyboardType="email-address"
      />
    </FormScreen>
  )
}

const schema = object({ email: string().required() })

/**
 * Turns a refusal with status 400 into an error at the "email" field, with the service's message.
 * Other failures, such as a status of 500, are thrown on unchanged.
 */
const saveEmail = async (email: string): Promise<void> => {
  try {
    await Api.getInstance().setEmail(email)
  } catch (error) {
    const isRefused = error instanceof HttpError && error.response?.status === 400
    throw isRefused ? new FieldError("email", failureMessage(error)) : error
  }
}

const blocks = {
  explanation: { color: "$neutralColor", fontSize: "$middleFontSize", textAlign: "center" },
} satisfies StyleBlocks
