/*
 * Edits the discount part of a plan: its kind and value in the first row, its period in the
 * second. All values live in the form of the parent, and each change goes back through
 * `form.change`. The days pass through `pickFirstDay` and `pickLastDay`, which turn a chosen day
 * and the current values into the change to make.
 */
import { useState } from "react"
import { View } from "react-native"
import { convertToDate, SCALE } from "@/foundation"
import {
  Checkbox,
  DayField,
  DecimalInput,
  PriceInput,
  SelectWithLabel,
  type StyleBlocks,
  Text,
  useStyles,
} from "@/ui"
import type { PlanFieldsProps } from "./PlanFields"
import { pickFirstDay, pickLastDay } from "./planValues"
import { texts } from "./texts"

/** How much cheaper the plan is, and when. */
export const DiscountFields = ({ form, disabled }: PlanFieldsProps) => {
  // Elements in this component get the resolved `styles`, while `selectContainer` takes the raw
  // block.
  const [styles] = useStyles([blocks])
  // Kept in state, so that the earliest selectable day stays the same while the form is open, even
  // past midnight.
  const [today] = useState(() => new Date())
  // An untouched price becomes "", so the handlers below can always send a string along with the
  // discount.
  const { price = "", currency, discountType, isInfinite } = form.values
  const [from, till] = [
    convertToDate(form.values.discountFrom),
    convertToDate(form.values.discountTill),
  ]
  // Both day fields share these props and spread them first, so that later props win. The end day
  // relies on this: its own `disabled` also covers a discount without an end.
  const period = { from, till, minDate: today, disabled }
  // Choosing another kind changes only `discountType`; the amount and the percentage are separate
  // values, and each keeps what was typed. Ticking the box for no end date clears `discountTill`
  // as well as locking its field, so no old day remains behind it. After unticking, the end day
  // has to be chosen again.
  return (
    <>
      <View style={styles.row}>
        <SelectWithLabel
          title={texts.discountType()}
          items={[
            { label: texts.percent(), value: "percent" as const },
            { label: texts.amount(), value: "amount" as const },
          ]}
          value={discountType}
          onChange={(chosen) => form.change({ discountType: chosen })}
          disabled={disabled}
          selectContainer={blocks.half}
        />
        <View style={styles.half}>
          {discountType === "amount" ? (
            <PriceInput
              title={texts.value()}
              {...form.field("amountOff")}
              // The amount is compared with the price, so a missing price shows its error as well.
              onChangeText={(amountOff) => form.change({ amountOff, price })}
              currency={currency}
              disabled={disabled}
            />
          ) : (
            <DecimalInput
              title={texts.value()}
              {...form.field("percentOff")}
              onChangeText={(percentOff) => form.change({ percentOff, price })}
              unit="%"
              digits={3}
              disabled={disabled}
            />
          )}
        </View>
      </View>
      <View style={styles.row}>
        <View style={styles.half}>
          <DayField
            {...period}
            title={texts.offerStartDate()}
            day={from}
            onChange={(day) => form.change(pickFirstDay(form.values, day))}
          />
        </View>
        <View style={[styles.half, styles.end]}>
          <DayField
            {...period}
            title={texts.offerEndDate()}
            day={till}
            disabled={disabled || isInfinite}
            errorMessage={form.errors.discountTill}
            onChange={(day) => form.change(pickLastDay(form.values, day))}
          />
          <Checkbox
            isChecked={isInfinite}
            onChange={(isOn) => form.change({ isInfinite: isOn, discountTill: undefined })}
            disabled={disabled}
            size={22}
          >
            <Text style={disabled && styles.disabled}>{texts.noEndDate()}</Text>
          </Checkbox>
        </View>
      </View>
    </>
  )
}

/**
 * The basis grows with `SCALE`, which is what makes a row wrap. Two halves and the gap need 2 *
 * 130 + 16 = 276 at a scale of 1, but 406 at 1.5, so a row 360 wide holds both only in the first
 * case.
 */
const blocks = {
  // Fields that don't fit into the row at a large text size wrap into the next line.
  row: { flexDirection: "row", flexWrap: "wrap", alignItems: "flex-start", gap: 16 },
  half: { flexGrow: 1, flexShrink: 1, flexBasis: 130 * SCALE, width: "auto", minWidth: 0 },
  end: { gap: 12 },
  disabled: { color: "$neutralColor" },
} satisfies StyleBlocks
