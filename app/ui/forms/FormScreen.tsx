import { View } from "react-native"
import { showAlert } from "@/platform/dialogs"
import { useUncoveredField } from "@/platform/keyboard"
import { useAskBeforeLeaving } from "@/platform/updates"
import { StickedButtons, Text } from "../components"
import { SettingsScreen, type SettingsScreenProps } from "../settings"
import { type StyleBlocks, useStyles } from "../theme"
import type { Form } from "./useForm"

/** The fields of a form, and a button that submits it. */
export const FormScreen = <Values, Valid>({
  form,
  submitTitle,
  onSubmit,
  confirmation,
  disabled = false,
  children,
  ...rest
}: FormScreenProps<Values, Valid>) => {
  const [styles] = useStyles([blocks])
  useAskBeforeLeaving(form.dirty && (form.submitting ? "saving" : true))
  useUncoveredField()
  const submit = () => form.submit(onSubmit)
  const confirm = (question: NonNullable<typeof confirmation>) => {
    if (!form.check()) return
    if (typeof question === "function") return question(submit)
    const { title, message, cancel, submit: label } = question
    const buttons = [{ label: cancel, role: "cancel" } as const, { label, onPress: submit }]
    showAlert({ title, message, buttons })
  }
  const isSubmittable = !disabled && !Object.values(form.errors).some(Boolean)
  return (
    <SettingsScreen
      {...rest}
      banner={
        form.failure && (
          <Text role="alert" style={styles.failure}>
            {form.failure}
          </Text>
        )
      }
      footer={
        <StickedButtons
          isGuarded
          buttons={[
            {
              title: submitTitle,
              action: isSubmittable
                ? () => (confirmation ? confirm(confirmation) : submit())
                : undefined,
              loading: form.submitting,
              testID: "submit_button",
            },
          ]}
        />
      }
    >
      <View style={styles.fields}>{children}</View>
    </SettingsScreen>
  )
}

export type FormScreenProps<Values, Valid> = Pick<
  SettingsScreenProps,
  "title" | "testID" | "loading" | "headerAction" | "children"
> & {
  form: Form<Values, Valid>
  submitTitle: string
  /**
   * Saves the valid values. The screen shows the progress, and the error if it throws. Close the screen
   * with `useCloseScreen` afterwards.
   */
  onSubmit: (values: Valid) => unknown
  /**
   * A question that the user has to answer before valid values are submitted. Instead of the texts, it
   * can be a function that asks the user and calls `submit`.
   */
  confirmation?: Confirmation | ((submit: () => Promise<void>) => unknown)
  /** The button is also disabled while a field shows an error. */
  disabled?: boolean
}

type Confirmation = { title: string; message: string; cancel: string; submit: string }

const blocks = {
  failure: {
    paddingVertical: 10,
    paddingHorizontal: 16,
    backgroundColor: "$lightColor",
    color: "$errorColor",
    fontSize: "$smallUpFontSize",
  },
  fields: { gap: 16, paddingVertical: 8, paddingHorizontal: 16 },
} satisfies StyleBlocks
