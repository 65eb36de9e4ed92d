/*
 * Takes a PIN in two rounds through one code field. `first` tells the rounds apart: it is empty in
 * the first and holds the complete code in the second. Each change runs through `enter`, which
 * waits for a full code, then keeps it, reports a mismatch, or saves it and finishes the set-up.
 */
import { useRef, useState } from "react"
import type { TextInput } from "react-native"
import { useApiWithState } from "@/data/hooks"
import { failureMessage } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { CODE_LENGTH, CodeField, SettingsScreen, type StyleBlocks, Text, useStyles } from "@/ui"
import { useCloseFirst } from "@/ui/hooks"
import { finishSetUp, savePin } from "./savePin"
import { texts } from "./texts"

/** A step of setting up an account. The PIN is entered twice. */
export const SettingsPinScreen = () => {
  const [styles] = useStyles([blocks])
  const [first, setFirst] = useState("")
  const [pin, setPin] = useState("")
  const [error, setError] = useState<string>()
  const [save, isSaving] = useApiWithState(savePin)
  const field = useRef<TextInput>(null)

  const startOver = () => {
    setFirst("")
    setPin("")
    setError(undefined)
  }
  // Applies to the second round only, where the screen's own back button also returns to the first
  // entry instead of leaving.
  useCloseFirst(first !== "", startOver)

  const enter = async (next: string) => {
    setPin(next)
    setError(undefined)
    // Ignores incomplete codes, and further input while a save is running, so one PIN isn't saved
    // twice.
    if (next.length < CODE_LENGTH || isSaving) return
    if (!first) {
      setFirst(next)
      setPin("")
    } else if (next !== first) {
      // Both entries stay, so the user can correct the second one; the next change removes the
      // message.
      setError(texts.mismatch())
    } else {
      field.current?.blur()
      const [, failure] = await save(next)
      // Keeps `first`, so typing the same code again repeats the save.
      if (failure) return setError(failureMessage(failure))
      await finishSetUp()
      // Clears both entries, so coming back to this screen begins with the first round.
      startOver()
    }
  }
  const title = first ? texts.reenterPin() : texts.setPin()
  return (
    <SettingsScreen
      title={title}
      testID="auth_pin_screen"
      onBack={() => (first ? startOver() : Navigation.back())}
    >
      <CodeField
        ref={field}
        isSecret
        code={pin}
        onChange={enter}
        isBusy={isSaving}
        label={title}
        testID="pin_input"
      />
      {error && (
        <Text role="alert" style={styles.error}>
          {error}
        </Text>
      )}
    </SettingsScreen>
  )
}

const blocks = {
  error: {
    paddingVertical: 12,
    paddingHorizontal: 16,
    color: "$errorColor",
    fontSize: "$middleFontSize",
    textAlign: "right",
  },
} satisfies StyleBlocks
