/*
 * Collects the details of a bank account and reports them as one object. Every edit replaces the
 * value in the state; the report follows when typing has paused, or at once when a field loses the
 * focus. Both ways go through the same function, which remembers the last object reported, so no
 * change is reported twice. Nothing is validated here: the error messages come from the caller,
 * and so must the comparison of the two account numbers.
 */
import { useEffect, useRef, useState } from "react"
import { ScrollView, View } from "react-native"
import { common, UserAchType } from "@/foundation"
import { type StyleBlocks, useStyles } from "../../theme"
import { InputWithLabel } from "../Input"
import { Labelled } from "../Labelled"
import { Radio } from "../Radio"
import { Text } from "../Text"
import { messages } from "./messages"

/** An account at a bank of the United States, for payouts. */
export const AchForm = ({ onSetValue, errors = {}, focusKey, ...given }: AchFormProps) => {
  const [styles] = useStyles([blocks])
  // The props count only at the first render. The repeated number starts as a copy of the given
  // one, so that an account already known needn't be typed again.
  const [value, setValue] = useState<AchFormValue>(() => ({
    bankName: given.bankName ?? "",
    accountNumber: given.accountNumber ?? "",
    routingNumber: given.routingNumber ?? "",
    repeatAccountNumber: given.accountNumber ?? "",
    achAccountType: given.achAccountType ?? UserAchType.CHECKING_ACCOUNT,
  }))
  // The starting value counts as told, so opening the form reports nothing.
  const told = useRef(value)
  const tell = () => {
    // Compares objects, not their contents, which works because each edit creates a new object.
    // After a report on blur, the timer still running finds nothing left to tell.
    if (told.current === value) return
    told.current = value
    onSetValue(value)
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: each change waits for the next
  useEffect(() => {
    // Each change cancels the timer of the one before: edits at 0, 150 and 300 ms lead to a single
    // report at 500 ms. Unmounting cancels it as well.
    const timer = setTimeout(tell, TYPING_PAUSE)
    return () => clearTimeout(timer)
  }, [value])

  return (
    <ScrollView keyboardShouldPersistTaps="handled" showsVerticalScrollIndicator={false}>
      {/* Whoever leaves a field for the save button must not lose its last letters. */}
      <View onBlur={tell} style={styles.content}>
        <Labelled title={common.accountType()}>
          {ACCOUNT_TYPES.map(({ type, title }) => (
            <Radio
              key={type}
              size={22}
              isChecked={value.achAccountType === type}
              onChange={() => setValue({ ...value, achAccountType: type })}
            >
              <Text style={styles.accountType}>{title()}</Text>
            </Radio>
          ))}
        </Labelled>
        {FIELDS.map(({ key, title, ...field }) => (
          <InputWithLabel
            {...field}
            key={key}
            title={title()}
            defaultValue={value[key]}
            onChangeText={(text) => setValue({ ...value, [key]: text.trim() })}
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

export type AchFormProps = Partial<Omit<AchFormValue, "repeatAccountNumber">> & {
  /** Told when typing pauses or a field is left. */
  onSetValue: (value: AchFormValue) => void
  errors?: Partial<Record<keyof AchFormValue, string>>
  /** The field that has the focus at first, its text selected. */
  focusKey?: keyof AchFormValue
}

/**
 * All numbers are kept as text, because a leading zero counts: 021 is not 21.
 */
export type AchFormValue = {
  bankName: string
  accountNumber: string
  routingNumber: string
  repeatAccountNumber: string
  achAccountType: UserAchType
}

/** Milliseconds. */
const TYPING_PAUSE = 200

/**
 * The titles are functions and are called during rendering, not when the module loads.
 */
const ACCOUNT_TYPES = [
  { type: UserAchType.CHECKING_ACCOUNT, title: common.checkingAccount },
  { type: UserAchType.SAVINGS_ACCOUNT, title: common.savingsAccount },
]

/**
 * Shown in this order. The constant assertion keeps each key a literal type, so that it can index
 * both the value and the errors.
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
    title: messages.repeatAccountNumber,
    maxLength: 50,
    keyboardType: "number-pad",
  },
  { key: "bankName", title: common.bankName, maxLength: 100 },
] as const

const blocks = {
  content: { gap: 8 },
  accountType: { paddingVertical: 8, fontSize: "$middleFontSize" },
} satisfies StyleBlocks
