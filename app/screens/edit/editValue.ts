import type { ReactNode } from "react"
import type { Schema } from "yup"
import { Navigation } from "@/platform/navigation"
import type { InputProps } from "@/ui"

/**
 * Opens a screen that edits a single value. Resolves with the new value, or with `undefined` if the
 * user goes back without saving.
 *
 *     await editValue({
 *       title: user.name(),
 *       value: name,
 *       schema: string().trim().required(),
 *       save: (name) => updateProfile({ name }),
 *     })
 */
export const editValue = <Value>(request: EditRequest<Value>): Promise<Value | undefined> =>
  new Promise((resolve) => {
    Navigation.navigate("Edit", {
      request: request as EditRequest<unknown>,
      onClose: resolve as (value?: unknown) => void,
    })
  })

export type EditRequest<Value> = {
  title: string
  /** A button at the end of the header, for example to delete the value. */
  headerAction?: ReactNode
  /** Shown above the field. */
  description?: string
  value: Value
  /**
   * Only valid values can be saved, as converted by the schema. By default, a text must not be
   * empty, and values from `renderField` are not checked.
   */
  schema?: Pick<Schema<Partial<NoInfer<Value>> | null | undefined>, "validateSync">
  /** Whether there is nothing to save. By default, if both values are identical. */
  isSame?: (initial: Value, current: Value) => boolean
  /**
   * Saves the value before the screen closes. If it throws, the screen stays open and shows the
   * error. It also stays open if the result is `false`, for example because the user has cancelled.
   */
  save?: (value: Value) => unknown
  /** For the text field. */
  inputProps?: Omit<InputProps, "value" | "defaultValue" | "onChangeText" | "errorMessage" | "ref">
  /** Replaces the text field. Required for values that aren't texts. Errors are shown below it. */
  renderField?: (editor: EditorProps<Value>) => ReactNode
  /** Shown below the field. */
  renderHint?: (editor: EditorProps<Value>) => ReactNode
}

export type EditorProps<Value> = {
  /** The current value, which may be invalid. */
  value: Value
  /** Why the value is invalid. */
  error: string | undefined
  onSetValue: (value: Value) => void
}
