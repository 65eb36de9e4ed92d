/*
 * Edits the details of a US bank account and hands the parent a trimmed copy of all values.
 * `useForm` holds the values; each change starts a timer, and either this timer or a field that
 * loses the focus calls `report`. Both ways share the ref `reported`, so the same values are
 * handed over once. The form reports incomplete or invalid input too, and takes the messages to
 * show from the parent through `errors`.
 */
import { useEffect, useRef } from "react"
import { ScrollView, View } from "react-native"
import { UserServerJSONSchema } from "@/data/protocol"
import { common, UserAchType } from "@/foundation"
import { InputWithLabel, Labelled, Radio, Text } from "../../components"
import { type StyleBlocks, useStyles } from "../../theme"
import { useForm } from "../useForm"
import { texts } from "./texts"

/** A form for a US bank account that receives payouts. */
export const AchForm = ({ onSetValue, errors = {}, focusKey, ...initial }: AchFormProps) => {
  const [styles] = useStyles([blocks])
  const { values, change, field } = useForm<AchFormValue, unknown>(UserServerJSONSchema, {
    bankName: initial.bankName ?? "",
    accountNumber: initial.accountNumber ?? "",
    routingNumber: initial.routingNumber ?? "",
    repeatAccountNumber: initial.accountNumber ?? "",
    achAccountType: initial.achAccountType ?? UserAchType.CHECKING_ACCOUNT,
  })
  // The values that the parent knows already. Starting with the initial ones keeps the first timer
  // after mounting from reporting anything.
  const reported = useRef(values)
  const report = () => {
    // Compares objects, not their contents, so it relies on `values` being the same object until
    // something changes. After a blur has reported, the timer that is still running ends here.
    if (reported.current === values) return
    reported.current = values
    onSetValue(trim(values))
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: debounces the changes
  useEffect(() => {
    // Each change clears the previous timer. With changes at 0, 150 and 300 ms, only the last
    // timer runs out, at 500 ms, and it reports all three at once.
    const timer = setTimeout(report, TYPING_PAUSE)
    return () => clearTimeout(timer)
  }, [values])

  return (
    <ScrollView keyboardShouldPersistTaps="handled" showsVerticalScrollIndicator={false}>
      {/* Report at once when a field loses the focus. Otherwise pressing "Save" could miss the last
          letters. */}
      <View onBlur={report} style={styles.content}>
        <Labelled title={common.accountType()}>
          {ACCOUNT_TYPES.map(({ type, title }) => (
            <Radio
              key={type}
              size={22}
              isChecked={values.achAccountType === type}
              onChange={() => change({ achAccountType: type })}
            >
              <Text style={styles.accountType}>{title()}</Text>
            </Radio>
          ))}
        </Labelled>
        {FIELDS.map(({ key, title, ...rest }) => (
          <InputWithLabel
            {...rest}
            {...field(key)}
            key={key}
            title={title()}
            errorMessage={errors[key]}
            autoFocus={key === (focusKey ?? "routingNumber")}
            selectTextOnFocus={key === focusKey}
            autoComplete="off"
          />
        ))}
      </View>
    </ScrollView>
  )
}

/**
 * `repeatAccountNumber` can't be passed, because it starts as a copy of `accountNumber`. A known
 * account therefore doesn't have to be typed again.
 */
export type AchFormProps = Partial<Omit<AchFormValue, "repeatAccountNumber">> & {
  /** Called when the user pauses typing or a field loses the focus. */
  onSetValue: (value: AchFormValue) => void
  /**
   * These are passed after the props from `field(key)`, so they take precedence over an error
   * message among those. A missing key shows no error.
   */
  errors?: Partial<Record<keyof AchFormValue, string>>
  /** The field that gets the initial focus, with its text selected. */
  focusKey?: keyof AchFormValue
}

export type AchFormValue = {
  bankName: string
  accountNumber: string
  routingNumber: string
  repeatAccountNumber: string
  achAccountType: UserAchType
}

/**
 * Works on a copy, so that the fields keep the spaces. Otherwise the space after "First" would
 * vanish before the user could type "Bank". Every value has to be a string, which the account type
 * is as well.
 */
const trim = (value: AchFormValue): AchFormValue =>
  Object.fromEntries(
    Object.entries(value).map(([name, text]) => [name, text.trim()]),
  ) as AchFormValue

/** In milliseconds. */
const TYPING_PAUSE = 200

const ACCOUNT_TYPES = [
  { type: UserAchType.CHECKING_ACCOUNT, title: common.checkingAccount },
  { type: UserAchType.SAVINGS_ACCOUNT, title: common.savingsAccount },
]

/**
 * The fields appear in this order. `as const` keeps the keys as literal types, which `field(key)`
 * and `errors[key]` need. The titles are functions, called at each rendering.
 */
const FIELDS = [
  {
    key: "routingNumber",
    title: common.routingNumber,
    maxLength: 20,
    keyboardType: "number-pad",
  },
  {
    key: "accountNumber",
    title: common.accountNumber,
    maxLength: 50,
    keyboardType: "number-pad",
  },
  {
    key: "repeatAccountNumber",
    title: texts.repeatAccountNumber,
    maxLength: 50,
    keyboardType: "number-pad",
  },
  { key: "bankName", title: common.bankName, maxLength: 100 },
] as const

const blocks = {
  content: { gap: 8 },
  accountType: { paddingVertical: 8, fontSize: "$middleFontSize" },
} satisfies StyleBlocks
