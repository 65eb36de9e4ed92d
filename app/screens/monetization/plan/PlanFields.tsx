/*
 * Lays out the fields of a subscription plan: name, price, duration and description, then a trial
 * period and a discount that open under their checkboxes. It keeps no values itself; each field
 * reads from the given form and writes back through it. The same `disabled` flag reaches all
 * inputs, including those of the discount, so one prop makes the whole plan read-only.
 */
import type { PropsWithChildren } from "react"
import { View } from "react-native"
import { common, SCALE } from "@/foundation"
import {
  Checkbox,
  Collapse,
  DecimalInput,
  type Form,
  InputWithLabel,
  PriceInput,
  SelectWithLabel,
  type StyleBlocks,
  Text,
  useStyles,
} from "@/ui"
import { DiscountFields } from "./DiscountFields"
import type { PlanValues } from "./planValues"
import { texts } from "./texts"

/**
 * The trial and discount checkboxes write only their own flags. Values typed below them stay in
 * the form when an option is switched off, so code that reads the form has to check `hasTrial` and
 * `hasDiscount` first.
 */
export const PlanFields = ({ form, disabled = false }: PlanFieldsProps) => {
  const [styles] = useStyles([blocks])
  const { currency, months, hasTrial, hasDiscount } = form.values
  // Shared by the name and the description. The handler follows the spread, so it replaces the one
  // that `form.field` may bring.
  const textField = (name: "name" | "description") => ({
    ...form.field(name),
    // Only leading space is removed while typing: " Gold " becomes "Gold ". Removing the space at
    // the end too would make it impossible to type a second word.
    onChangeText: (typed: string) => form.change({ [name]: typed.trimStart() }),
    maxLength: 300,
    disabled,
  })
  // The currency is chosen inside the price field but is a form value of its own, and
  // `DiscountFields` shows its amount in the same currency.
  return (
    <>
      <InputWithLabel title={texts.subscriptionName()} isShowDefaultTitle {...textField("name")} />
      <View style={styles.row}>
        <View style={styles.half}>
          <PriceInput
            title={texts.cost()}
            {...form.field("price")}
            currency={currency}
            onChangeCurrency={(chosen) => form.change({ currency: chosen })}
            disabled={disabled}
          />
        </View>
        <SelectWithLabel
          title={texts.duration()}
          items={MONTHS.map((count) => ({ label: common.monthCount({ count }), value: count }))}
          value={months}
          onChange={(chosen) => form.change({ months: chosen })}
          disabled={disabled}
          selectContainer={blocks.half}
        />
      </View>
      <InputWithLabel
        title={texts.description()}
        isShowDefaultTitle
        withCharacterCounter
        {...textField("description")}
      />
      <Option
        title={texts.setTrialPeriod()}
        description={texts.descriptionTrialPeriod()}
        isOn={hasTrial}
        onChange={(isOn) => form.change({ hasTrial: isOn })}
        disabled={disabled}
      >
        <DecimalInput
          title={texts.freeDays()}
          {...form.field("trialPeriodDays")}
          decimals={0}
          disabled={disabled}
          containerStyle={blocks.short}
        />
      </Option>
      <Option
        title={texts.setDiscount()}
        description={texts.descriptionDiscount()}
        isOn={hasDiscount}
        onChange={(isOn) => form.change({ hasDiscount: isOn })}
        disabled={disabled}
      >
        <DiscountFields form={form} disabled={disabled} />
      </Option>
    </>
  )
}

export type PlanFieldsProps = {
  /**
   * Passed as a whole, because the discount fields change several values at once and need the
   * errors too.
   */
  form: Form<PlanValues>
  disabled?: boolean
}

/** A checkbox that shows more fields. */
const Option = ({ title, description, isOn, onChange, disabled, children }: OptionProps) => {
  // Only the title turns grey when the option is disabled, as the note below it has that colour
  // anyway.
  const [styles] = useStyles([blocks])
  return (
    <View>
      <Checkbox isChecked={isOn} onChange={onChange} disabled={disabled} size={22}>
        <Text style={disabled && styles.disabled}>{title}</Text>
      </Checkbox>
      <Text style={styles.note}>{description}</Text>
      <Collapse isOpen={isOn}>
        <View style={styles.more}>{children}</View>
      </Collapse>
    </View>
  )
}

/**
 * The children are the fields to reveal. They sit in a `Collapse` that follows `isOn`, so the
 * parent has to store the new state for them to open.
 */
type OptionProps = PropsWithChildren<{
  title: string
  description: string
  isOn: boolean
  onChange: (isOn: boolean) => void
  disabled: boolean
}>

/**
 * Durations are counted in months throughout, so a year is 12. The number is both the stored value
 * and the count in the label.
 */
const MONTHS = [1, 3, 6, 12]

/**
 * `short` takes half of the width, but not less than its scaled minimum. In a space 280 wide, half
 * is 140, so at a scale of 1 the field is 150 wide.
 */
const blocks = {
  // Fields that don't fit into the row at a large text size wrap into the next line.
  row: { flexDirection: "row", flexWrap: "wrap", alignItems: "flex-start", gap: 16 },
  half: { flexGrow: 1, flexShrink: 1, flexBasis: 130 * SCALE, width: "auto", minWidth: 0 },
  short: { width: "50%", minWidth: 150 * SCALE, maxWidth: "100%" },
  disabled: { color: "$neutralColor" },
  note: { marginTop: 4, color: "$neutralColor", fontSize: "$smallFontSize" },
  more: { gap: 16, paddingTop: 16 },
} satisfies StyleBlocks
