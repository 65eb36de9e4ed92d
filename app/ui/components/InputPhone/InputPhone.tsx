/*
 * Edits a phone number as one `PhoneEntry`, which holds the country and the typed text. Both
 * controls replace the whole entry, `toValue` derives the reported value from it, and an effect
 * hands that value to `onSetValue`. Entering an international number can therefore change the
 * country list and the number in one step.
 */
import { useEffect, useMemo, useState } from "react"
import { type TextInputProps, View } from "react-native"
import { countriesList, countriesListWithCodeLabel, SCALE } from "@/foundation"
import { getCountry } from "@/platform/locale"
import { type StyleBlocks, useStyles } from "../../theme"
import { Input } from "../Input"
import { Labelled } from "../Labelled"
import { Select } from "../Select"
import { type PhoneInputValue, readTyped, startEntry, toValue } from "./phoneValue"
import { texts } from "./texts"

/**
 * Each key must equal its value: the type of `view` comes from the keys, but the component
 * compares with the values.
 */
export const InputPhoneViewTypes = {
  /** Shows the calling code before the number. */
  primary: "primary",
  /** Shows titles above the country and the number. The list of countries includes the codes. */
  secondary: "secondary",
} as const

/** An input for a phone number and its country. */
export const InputPhone = ({
  view = InputPhoneViewTypes.secondary,
  phone,
  onSetValue,
  onSubmitEditing,
}: InputPhoneProps) => {
  const [styles] = useStyles([blocks])
  // Computed once, so a later change of `phone` doesn't reach the fields. The object also marks
  // the unedited state.
  const [start] = useState(() => startEntry(phone, getCountry()))
  const [entry, setEntry] = useState(start)
  // Compares identity, not content. Each edit creates a new object, so after typing the initial
  // number again, it can be reported as valid. The memo keeps the same value while the entry
  // stays, so a render caused by the parent reports nothing.
  const value = useMemo(
    () => ({ ...toValue(entry), ...(entry === start && { isPhoneValid: false }) }),
    [entry, start],
  )
  // biome-ignore lint/correctness/useExhaustiveDependencies: report only changes of the value
  useEffect(() => onSetValue(value), [value])

  const isPrimary = view === InputPhoneViewTypes.primary
  const countries = isPrimary ? countriesList() : countriesListWithCodeLabel()
  // Its length sets the width of the code field: "358" gives 9 * 3 + 30 = 57, and "1" gives 39,
  // both times `SCALE`.
  const { callingCode } = value
  return (
    <View>
      <Labelled title={isPrimary ? undefined : texts.countryLabel()}>
        <Select
          testID="countries_ddl"
          accessibilityLabel={texts.countryLabel()}
          items={countries}
          value={entry.country}
          onChange={(country) => setEntry({ ...entry, country })}
          containerStyle={blocks.country}
          inputStyle={blocks.countryName}
        />
      </Labelled>
      <Labelled title={isPrimary ? undefined : texts.phoneNumberLabel()} style={styles.numberPart}>
        <View testID="phone_container_view" style={styles.row}>
          {isPrimary && (
            <Input
              testID="country_code_input"
              accessibilityLabel={texts.countryLabel()}
              value={`+${callingCode}`}
              editable={false}
              tabIndex={-1}
              containerStyle={{
                width: (callingCode ? 9 * callingCode.length + 30 : 50) * SCALE,
              }}
            />
          )}
          <Input
            testID="phone_container_input"
            accessibilityLabel={texts.phoneNumberLabel()}
            value={entry.text}
            onChangeText={(typed) => setEntry(readTyped(typed, entry))}
            onSubmitEditing={onSubmitEditing}
            keyboardType="number-pad"
            autoComplete="tel"
            autoFocus
            selectTextOnFocus
            returnKeyType={value.isPhoneValid ? "go" : undefined}
            containerStyle={blocks.number}
            inputContainerStyle={blocks.numberLine}
          />
        </View>
      </Labelled>
    </View>
  )
}

/**
 * Passing a new `onSetValue` function doesn't cause a call by itself. The next change of the value
 * calls the latest one.
 */
export type InputPhoneProps = {
  view?: keyof typeof InputPhoneViewTypes
  /** The initial number, in international format. */
  phone?: string
  /** Called on mount and after each change. The initial value is never reported as valid. */
  onSetValue: (value: PhoneInputValue) => void
  /**
   * Also called while the number is invalid, so the receiver has to check the last reported
   * `isPhoneValid`.
   */
  onSubmitEditing?: TextInputProps["onSubmitEditing"]
}

const blocks = {
  country: {
    minHeight: 41,
    borderBottomWidth: 1,
    borderBottomColor: "$neutralLighterColor",
  },
  countryName: { fontSize: "$largeFontSize" },
  numberPart: { marginTop: 16 },
  row: { flexDirection: "row", gap: 8 },
  number: { flex: 1 },
  numberLine: { borderBottomColor: "$primaryColor" },
} satisfies StyleBlocks
