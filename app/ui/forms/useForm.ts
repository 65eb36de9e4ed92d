import { useEffect, useRef, useState } from "react"
import { type Schema, ValidationError } from "yup"
import { alerts, failureAlert, failureMessage } from "@/foundation"
import { focusFirstError } from "@/platform/keyboard"
import { useScreenFocus } from "@/platform/navigation"
import { useUnsavedWork } from "@/platform/updates"
import { FieldError } from "./FieldError"

/**
 * The values and errors of a form. `FormScreen` renders the rest:
 *
 *     const form = useForm(TopicServerJSONSchema, { name: "" })
 *     <FormScreen form={form} title={…} submitTitle={common.save()} onSubmit={addTopic}>
 *       <InputWithLabel title={…} {...form.field("name")} />
 *     </FormScreen>
 *
 * Pass the schema of a whole record, or combine schemas of single fields:
 * `object({ price: ECommercePriceJSONSchema })`.
 *
 * @param isSame whether different values mean the same, so that there is nothing to save
 */
export const useForm = <Values extends object, Valid>(
  schema: FormSchema<Valid>,
  initial: Values,
  isSame?: (baseline: Values, values: Values) => boolean,
): Form<Values, Valid> => {
  const [baseline, setBaseline] = useState(initial)
  const [values, setValues] = useState(baseline)
  /**
   * Only changed fields show errors, so that a new form doesn't start with errors at empty fields.
   */
  const [checked, setChecked] = useState<readonly string[]>([])
  const [submitting, setSubmitting] = useState(false)
  /** Known at once, so that several quick presses submit the form only once. */
  const isLocked = useRef(false)
  const [failure, setFailure] = useState<unknown>()
  const { isFocused } = useScreenFocus()
  const [refusals, setRefusals] = useState(0)
  useEffect(() => {
    if (refusals) focusFirstError()
  }, [refusals])

  const { valid, errors: allErrors } = validate(schema, values)
  const errors = Object.fromEntries(
    Object.entries(allErrors).filter(([name]) => checked.includes(name)),
  ) as Errors<Values>
  if (failure instanceof FieldError) errors[failure.field as keyof Values] = failure.message

  const change = (changes: Partial<Values>) => {
    setValues((previous) => ({ ...previous, ...changes }))
    setChecked((previous) => [...new Set([...previous, ...Object.keys(changes)])])
    setFailure(undefined)
  }
  const check = () => {
    setChecked((previous) => [...previous, ...Object.keys(allErrors)])
    if (!valid) setRefusals(refusals + 1)
    return Boolean(valid)
  }
  const submit = async (save: (values: Valid) => unknown) => {
    if (!check() || isLocked.current || !valid) return
    isLocked.current = true
    setFailure(undefined)
    setSubmitting(true)
    try {
      if ((await save(valid)) !== false) setBaseline(values)
    } catch (error) {
      if (!isFocused()) failureAlert(error, alerts.savingFailed())
      setFailure(error ?? new Error())
      if (error instanceof FieldError) setRefusals(refusals + 1)
    }
    isLocked.current = false
    setSubmitting(false)
  }
  const dirty = isChanged(baseline, values) && !isSame?.(baseline, values)
  useUnsavedWork(dirty || submitting)
  return {
    values,
    errors,
    dirty,
    submitting,
    failure: failure && !(failure instanceof FieldError) ? failureMessage(failure) : undefined,
    field: (name) => ({
      value: String(values[name] ?? ""),
      onChangeText: (text) => change({ [name]: text } as Partial<Values>),
      errorMessage: errors[name],
    }),
    change,
    check,
    submit,
  }
}

export type Form<Values, Valid = unknown> = {
  values: Values
  /** The errors to show at the fields. Unchanged fields have none before `submit`. */
  errors: Errors<Values>
  /** Whether there are unsaved changes. */
  dirty: boolean
  submitting: boolean
  /** Why the last `submit` failed, unless the error belongs to a field. */
  failure: string | undefined
  /** The props for an `InputWithLabel` that edits this value. */
  field: (name: keyof Values) => {
    value: string
    onChangeText: (text: string) => void
    errorMessage: string | undefined
  }
  /** Changes values from other controls: `onChange={(country) => form.change({ country })}`. */
  change: (changes: Partial<Values>) => void
  /**
   * Shows the errors of all fields, and returns whether there are none. Otherwise the first wrong
   * field gets the focus.
   */
  check: () => boolean
  /**
   * Calls `save` with the values as converted by the schema, unless one is invalid. If `save`
   * throws a `FieldError`, the error appears at its field. If it returns false, nothing was saved, for
   * example because the user has cancelled. If it fails while the user is on another screen, an alert
   * tells them.
   */
  submit: (save: (values: Valid) => unknown) => Promise<void>
}

type Errors<Values> = { [Name in keyof Values]?: string }

type FormSchema<Valid> = Pick<Schema<Valid>, "validateSync">

/** Returns the valid values, or the first error of each field. */
const validate = <Valid>(
  schema: FormSchema<Valid>,
  values: object,
): { valid?: Valid; errors: Record<string, string> } => {
  try {
    return { valid: schema.validateSync(values, { abortEarly: false }), errors: {} }
  } catch (error) {
    if (!(error instanceof ValidationError)) throw error
    const errors = error.inner.map(({ path, message }) => [path, message])
    return { errors: Object.fromEntries(errors.reverse()) }
  }
}

/** Typing and deleting a text isn't a change, nor is choosing the same day again. */
const isChanged = <Values extends object>(baseline: Values, values: Values): boolean =>
  (Object.keys(values) as (keyof Values)[]).some(
    (name) => comparable(values[name]) !== comparable(baseline[name]),
  )

const comparable = (value: unknown) => (value instanceof Date ? value.getTime() : (value ?? ""))
