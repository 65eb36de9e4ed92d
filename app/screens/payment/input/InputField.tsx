import { type Ref, useImperativeHandle, useState } from "react"
import { View } from "react-native"
import { type Currency, common, isValidCost, SCALE } from "@/foundation"
import {
  Button,
  Icon,
  PriceInput,
  type StyleBlocks,
  TipMessage,
  TypeTipMessage,
  useStyles,
} from "@/ui"
import { CONSISTENT_PAYMENT_TYPE, type PaidType } from "../paymentTypes"

/** A field for an amount. Amounts that can't be paid are refused. */
export const InputField = ({
  type,
  title,
  currency,
  onSelect,
  onHide,
  onChangeCurrency,
  isSlideDownTipMessage = false,
  ref,
}: InputFieldProps) => {
  const [styles] = useStyles([blocks])
  const [typed, setTyped] = useState("")
  const [isRefused, setRefused] = useState(false)
  const name = CONSISTENT_PAYMENT_TYPE[type]()

  const confirm = () => {
    const amount = Number(typed)
    if (!isValidCost(amount)) return setRefused(true)
    onSelect(Number.isInteger(amount) ? String(amount) : amount.toFixed(2))
  }
  useImperativeHandle(ref, () => ({ confirm }))

  const refusal = (
    <TipMessage
      isSlideDown={isSlideDownTipMessage}
      isVisible={isRefused}
      type={TypeTipMessage.Error}
      message={common.paymentError({ type: name, currency })}
    />
  )
  return (
    <>
      {!isSlideDownTipMessage && refusal}
      <View style={styles.field}>
        <View style={styles.typed}>
          <Icon
            name="arrow-back-bold"
            size={18}
            color="$secondaryColor"
            accessibilityLabel={common.goBack()}
            onPress={onHide}
          />
          <View style={styles.input}>
            <PriceInput
              autoFocus
              title={title ?? name}
              value={typed}
              onChangeText={(text) => {
                setRefused(false)
                setTyped(text)
              }}
              onSubmitEditing={confirm}
              currency={currency}
              onChangeCurrency={onChangeCurrency}
            />
          </View>
        </View>
        <Button
          color="primary"
          title={common.ok()}
          disabled={isRefused}
          onPress={confirm}
          buttonStyle={blocks.ok}
        />
      </View>
      {isSlideDownTipMessage && refusal}
    </>
  )
}

type InputFieldProps = {
  type: PaidType
  /** The label of the field. By default, the name of the payment. */
  title?: string
  currency: Currency
  /** Called with an allowed amount, for example "7" or "2.50". */
  onSelect: (amount: string) => void
  /** Called by the arrow at the left. */
  onHide: () => void
  onChangeCurrency: (currency: Currency) => void
  /** The banner about a refused amount is shown below the field. */
  isSlideDownTipMessage?: boolean
  ref?: Ref<AmountEntry>
}

/** Takes over the typed amount, like the OK button. */
export type AmountEntry = { confirm: () => void }

const blocks = {
  // With large text, the button continues in the next line.
  field: {
    flexDirection: "row",
    flexWrap: "wrap",
    alignItems: "center",
    justifyContent: "flex-end",
    gap: 8,
    minHeight: 60,
    paddingVertical: 8,
    paddingHorizontal: 16,
  },
  typed: {
    flexDirection: "row",
    flexGrow: 1,
    flexShrink: 1,
    flexBasis: 180 * SCALE,
    alignItems: "center",
    gap: 8,
  },
  input: { flex: 1, minWidth: 0 },
  ok: { borderRadius: 4 * SCALE },
} satisfies StyleBlocks
