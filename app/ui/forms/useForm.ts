import { useState } from "react"
import { type Schema, ValidationError } from "yup"
import { errors as errorTexts, failureMessage } from "@/foundation"
import { HttpError } from "@/platform/http"
import { FieldError } from "./FieldError"

/**
 * The values of a form and what is wrong with them. `FormScreen` draws the rest:
 *
 *     const form = useForm(TopicServerJSONSchema, { name: "" })
 *     <FormScreen form={form} title={…} submitTitle={common.save()} onSubmit={addTopic}>
 *       <InputWithLabel title={…} {...form.field("name")} />
 *     </FormScreen>
 *
 * The schema is that of a whole record, or combines those of single fields:
 * `object({ price: ECommercePriceJSONSchema })`.
 */
export const useForm = <Values extends object, Valid>(
  schema: FormSchema<Valid>,
  initial: Values,
): Form<Values, Valid> => {
  const [start, setStart] = useState(initial)
  const [values, setValues] = useState(start)
  /** Empty fields aren't wrong yet when the form opens. */
  const [checked, setChecked] = useState<readonly string[]>([])
  const [submitting, setSubmitting] = useState(false)
  const [failure, setFailure] = useState<unknown>()

  const { valid, errors: found } = validate(schema, values)
  const errors = Object.fromEntries(
    Object.entries(found).filter(([name]) => checked.includes(name)),
  ) as Errors<Values>
  if (failure instanceof FieldError) errors[failure.field as keyof Values] = failure.message

  const change = (changes: Partial<Values>) => {
    setValues((known) => ({ ...known, ...changes }))
    setChecked((known) => [...new Set([...known, ...Object.keys(changes)])])
    setFailure(undefined)
  }
  const submit = async (save: (values: Valid) => unknown) => {
    setChecked((known) => [...known, ...Object.keys(found)])
    if (submitting || !valid) return
    setFailure(undefined)
    setSubmitting(true)
    try {
      await save(valid)
      setStart(values)
    } catch (error) {
      setFailure(error ?? new Error())
    }
    setSubmitting(false)
  }
  return {
    values,
    errors,
    dirty: isChanged(start, values),
    submitting,
    failure: failure && !(failure instanceof FieldError) ? describe(failure) : undefined,
    field: (name) => ({
      value: String(values[name] ?? ""),
      onChangeText: (text) => change({ [name]: text } as Partial<Values>),
      errorMessage: errors[name],
    }),
    change,
    submit,
  }
}

export type Form<Values, Valid = unknown> = {
  values: Values
  /** To be shown at the fields. Those that the user hasn't changed have none before `submit`. */
  errors: Errors<Values>
  /** Whether there is something to save. */
  dirty: boolean
  submitting: boolean
  /** Why the last `submit` failed, unless a field shows it. */
  failure: string | undefined
  /** What an `InputWithLabel` needs to edit this value. */
  field: (name: keyof Values) => {
    value: string
    onChangeText: (text: string) => void
    errorMessage: string | undefined
  }
  /** For other controls: `onChange={(country) => form.change({ country })}`. */
  change: (changes: Partial<Values>) => void
  /**
   * Calls `save` with the values as the schema converts them, unless one is invalid. If `save`
   * throws a `FieldError`, its field shows it.
   */
  submit: (save: (values: Valid) => unknown) => Promise<void>
}

type Errors<Values> = { [Name in keyof Values]?: string }

type FormSchema<Valid> = Pick<Schema<Valid>, "validateSync">

/** Gives the first error of each field, or the valid values. */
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

/** A text that was typed and deleted again is no change. */
const isChanged = <Values extends object>(start: Values, values: Values): boolean =>
  (Object.keys(values) as (keyof Values)[]).some(
    (name) => (values[name] ?? "") !== (start[name] ?? ""),
  )

/** What the service says about its own faults doesn't help the user. */
const describe = (failure: unknown): string =>
  failure instanceof HttpError && Number(failure.response?.status) >= 500
    ? errorTexts.somethingWentWrong()
    : failureMessage(failure)
