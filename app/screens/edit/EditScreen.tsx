/*
 * Builds a form around the one value of an edit request and settles the caller's promise when the
 * user saves or leaves. The request arrives as a route parameter; its schema is wrapped so that
 * each problem lands on the form's single field `value`. One comparison, `isSame`, serves the
 * form, hides errors of the initial value and disables saving. On submit, the request's `save`
 * comes first, then `onClose` with the value, then the screen closes.
 */
import { useEffect } from "react"
import { mixed, string, ValidationError } from "yup"
import { common } from "@/foundation"
import { useCloseScreen, useNavigation, useRouteParameters } from "@/platform/navigation"
import { FormScreen, InputCharacter, type StyleBlocks, Text, useForm, useStyles } from "@/ui"
import type { EditRequest } from "./editValue"

/** Edits a single value. Opened by `editValue`. */
export const EditScreen = () => {
  const [styles] = useStyles([blocks])
  const { request, onClose } = useRouteParameters("Edit")
  const {
    title,
    description,
    value: initial,
    isSame = Object.is,
    renderField,
    renderHint,
  } = request

  const defaultSchema = renderField ? mixed() : string().required()
  const form = useForm(
    ofWhole(request.schema ?? defaultSchema),
    { value: initial },
    (baseline, values) => isSame(baseline.value, values.value),
  )
  const { value } = form.values
  const isUnchanged = isSame(initial, value)
  // Some fields report their initial value, which is not the user's mistake.
  const error = isUnchanged ? undefined : form.errors.value
  const editor = { value, error, onSetValue: (value: unknown) => form.change({ value }) }

  const navigation = useNavigation()
  // After a save, `onClose(value)` has already settled the promise, so this later call without a
  // value changes nothing. In other cases it resolves with `undefined`.
  useEffect(() => navigation?.addListener("beforeRemove", () => onClose()), [navigation, onClose])

  const close = useCloseScreen()
  const submit = async ({ value }: { value: unknown }) => {
    // Only an exact `false` keeps the screen open. Without a `save`, the result is `undefined` and
    // the screen closes. A rejection leaves this function before `onClose` is reached.
    if ((await request.save?.(value)) === false) return false
    onClose(value)
    return close()
  }
  return (
    <FormScreen
      testID="edit_screen"
      title={title}
      headerAction={request.headerAction}
      form={form}
      submitTitle={common.save()}
      onSubmit={submit}
      disabled={isUnchanged}
    >
      {description && <Text style={styles.description}>{description}</Text>}
      {renderField ? (
        <>
          {renderField(editor)}
          {error && (
            <Text role="alert" style={styles.error}>
              {error}
            </Text>
          )}
        </>
      ) : (
        <InputCharacter
          accessibilityLabel={title}
          autoFocus
          {...request.inputProps}
          {...form.field("value")}
          errorMessage={error}
        />
      )}
      {renderHint?.(editor)}
    </FormScreen>
  )
}

/** Reports an error in any part of a structured value as an error of the whole value. */
const ofWhole = (schema: NonNullable<EditRequest<unknown>["schema"]>) => ({
  validateSync: ({ value }: { value: unknown }) => {
    try {
      return { value: schema.validateSync(value) as unknown }
    } catch (error) {
      if (!(error instanceof ValidationError)) throw error
      // The path must be the name of the form's field. With a maximum width of 2, `{ width: 3 }`
      // fails at the path `width`, which becomes an error at `value`.
      throw new ValidationError([new ValidationError(error.message, value, "value")])
    }
  },
})

const blocks = {
  description: { color: "$neutralColor", fontSize: "$smallFontSize" },
  error: { color: "$errorColor", fontSize: "$smallFontSize" },
} satisfies StyleBlocks
