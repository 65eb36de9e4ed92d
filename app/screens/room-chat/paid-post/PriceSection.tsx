/*
 * Lets the user choose the price of a post, from a row of radio buttons or by typing another
 * amount. The components keep no state of their own: they receive the whole `Price` object and
 * call its functions. Its `typed` text decides what is visible. Opening the field sets it to an
 * empty string, and confirming an allowed amount or going back makes it undefined again, which
 * brings the radio buttons back.
 */
import { ScrollView, View } from "react-native"
import { common, currencyFormat, DONATE_LIST_PROPOSITION, SCALE } from "@/foundation"
import {
  Button,
  Icon,
  type StyleBlocks,
  Text,
  TipMessage,
  TouchableOpacity,
  TypeTipMessage,
  useStyles,
} from "@/ui"
import { PriceInput } from "@/ui/forms"
import { messages } from "./messages"
import type { Price } from "./usePrice"

/** Offers some prices for a post, and a field for another one. */
export const PriceSection = ({ price }: { price: Price }) => {
  const [styles] = useStyles([blocks])
  const { currency, isRefused } = price
  // The check is for undefined because an empty string means that the field is open and nothing
  // has been typed yet.
  return (
    <ScrollView keyboardShouldPersistTaps="handled" style={styles.section}>
      {price.typed === undefined ? <Amounts price={price} /> : <AmountField price={price} />}
      <TipMessage
        isSlideDown
        isVisible={isRefused}
        type={TypeTipMessage.Error}
        message={common.paymentError({ type: common.paidPost(), currency })}
      />
    </ScrollView>
  )
}

const Amounts = ({ price }: { price: Price }) => {
  const [styles] = useStyles([blocks])
  const { cost, currency } = price
  // A typed cost such as 2.5 that isn't among the offered amounts selects the last radio button,
  // which then shows that amount instead of its usual title. So the current cost stays visible
  // after the field has closed.
  const isOther = !AMOUNTS.includes(cost)
  return (
    <>
      <Text style={styles.title}>{messages.viewingCost()}</Text>
      <View role="radiogroup" aria-label={messages.viewingCost()} style={styles.amounts}>
        {AMOUNTS.map((amount) => (
          <Amount
            key={amount}
            title={currencyFormat(amount, currency)}
            isSelected={amount === cost}
            onPress={() => price.setCost(amount)}
          />
        ))}
        <Amount
          title={isOther ? currencyFormat(cost, currency) : messages.otherAmount()}
          isSelected={isOther}
          onPress={price.openField}
        />
      </View>
    </>
  )
}

/**
 * `includes` and `===` compare without conversion, so the amounts have to be numbers like `cost`:
 * "3" would never match 3.
 */
const AMOUNTS = DONATE_LIST_PROPOSITION.map(Number)

const Amount = ({ title, isSelected, onPress }: AmountProps) => {
  const [styles] = useStyles([blocks])
  return (
    <TouchableOpacity
      role="radio"
      aria-checked={isSelected}
      onPress={onPress}
      style={[styles.amount, isSelected && styles.selected]}
    >
      {isSelected && (
        <View style={styles.check}>
          <Icon name="check-bold" size={12} color="#fff" />
        </View>
      )}
      <Text style={styles.amountText}>{title}</Text>
    </TouchableOpacity>
  )
}

type AmountProps = { title: string; isSelected: boolean; onPress: () => void }

/**
 * The button and the submit key of the keyboard run the same `confirm`. A refused amount stays in
 * the field and disables the button until the text changes, because `type` clears the refusal.
 * After "0.5" has been refused, typing one more character enables the button again. Going back
 * leaves the former cost as it was.
 */
const AmountField = ({ price }: { price: Price }) => {
  const [styles] = useStyles([blocks])
  return (
    <View style={styles.field}>
      <View style={styles.typed}>
        <Icon
          name="arrow-back-bold"
          size={18}
          color="$secondaryColor"
          accessibilityLabel={common.goBack()}
          onPress={price.closeField}
        />
        <View style={styles.input}>
          <PriceInput
            autoFocus
            title={messages.viewingCost()}
            value={price.typed}
            onChangeText={price.type}
            onSubmitEditing={price.confirm}
            currency={price.currency}
            onChangeCurrency={price.setCurrency}
          />
        </View>
      </View>
      <Button
        color="primary"
        title={common.ok()}
        disabled={price.isRefused}
        onPress={price.confirm}
        buttonStyle={blocks.ok}
      />
    </View>
  )
}

/**
 * `minWidth: 0` on `input` lets the field become narrower than its content, so that the row can
 * shrink.
 */
const blocks = {
  // Scrolls on small screens with large text, so that there is always room for writing.
  section: { flexGrow: 0, flexShrink: 1, backgroundColor: "$neutralLightestColor" },
  title: {
    paddingTop: 12,
    paddingHorizontal: 16,
    color: "$neutralColor",
    fontSize: "$smallUpFontSize",
  },
  amounts: {
    flexDirection: "row",
    flexWrap: "wrap",
    gap: 8,
    paddingVertical: 10,
    paddingHorizontal: 16,
  },
  amount: {
    flexDirection: "row",
    alignItems: "center",
    gap: 6,
    minHeight: 40,
    paddingVertical: 6,
    paddingHorizontal: 14,
    borderWidth: 1,
    borderColor: "$neutralLighterColor",
    borderRadius: 20 * SCALE,
    backgroundColor: "#fff",
  },
  selected: { borderColor: "$primaryColor", backgroundColor: "rgb(242, 249, 255)" },
  check: { padding: 3, borderRadius: 9 * SCALE, backgroundColor: "$primaryColor" },
  amountText: { color: "$secondaryColor", fontSize: "$middleFontSize" },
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
