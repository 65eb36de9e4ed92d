import { View } from "react-native"
import type { ProductPrice } from "@/data/protocol"
import { describePlanPrice, lightenDarkenColor, SCALE } from "@/foundation"
import { Radio, type StyleBlocks, Text, TranslatedText, useStyles } from "@/ui"
import { describeDay, describeDiscount } from "./describePlan"
import { texts } from "./texts"

/** What a plan offers and costs, with a radio button to choose it. */
export const Plan = ({
  withoutRadio = false,
  isSelected,
  defaultSelected,
  disabled,
  onChange,
  ...offer
}: PlanProps) => {
  const [styles] = useStyles([blocks])
  if (withoutRadio)
    return (
      <View style={styles.single}>
        <Offer {...offer} />
      </View>
    )
  return (
    <Radio
      size={22}
      isChecked={isSelected}
      defaultChecked={defaultSelected}
      isDisabled={disabled}
      onChange={() => onChange?.(offer.productPrice)}
      containerStyle={blocks.row}
      // The viewer's own plan stays easy to read.
      disabledStyle={defaultSelected && !offer.isIncompletePlan && blocks.own}
    >
      <Offer {...offer} />
    </Radio>
  )
}

const Offer = ({
  productPrice,
  isTrialAllowed,
  isIncompletePlan,
  dateTill,
  dateFrom,
}: OfferProps) => {
  const [styles, themeValue] = useStyles([blocks])
  const trialDays = isTrialAllowed ? productPrice.trialPeriodDays : undefined
  const discount = describeDiscount(productPrice)
  const badge = lightenDarkenColor(String(themeValue("$primaryColor")), 200)
  return (
    <View style={styles.offer}>
      {/* A long name is shortened, but never the price. */}
      <View style={styles.line}>
        <Text numberOfLines={NAME_LINES} style={styles.title}>
          {productPrice.product.name}
        </Text>
        <Text style={styles.title}>{describePlanPrice(productPrice)}</Text>
      </View>
      {Boolean(trialDays) && (
        <View style={[styles.badge, { backgroundColor: badge }]}>
          <TranslatedText
            id="subscription-options.plan.trialPeriod"
            values={{ trialDays }}
            components={{ 0: <Text style={styles.days} /> }}
          />
        </View>
      )}
      {!isIncompletePlan && dateFrom ? (
        <Text style={styles.date}>{texts.begin({ date: describeDay(dateFrom) })}</Text>
      ) : (
        !isIncompletePlan &&
        dateTill && (
          <Text style={[styles.date, styles.current]}>
            {texts.activeUntil({ date: describeDay(dateTill) })}
          </Text>
        )
      )}
      {discount && <Text style={styles.discount}>{discount}</Text>}
      <Text style={styles.description}>{productPrice.product.description}</Text>
    </View>
  )
}

type OfferProps = {
  productPrice: ProductPrice
  /** The viewer hasn't had a free trial in this room yet. */
  isTrialAllowed: boolean
  /** The viewer's subscription is still being processed. */
  isIncompletePlan?: boolean
  /** The end of the paid period, if this is the viewer's plan. */
  dateTill?: string
  /** The start of the first period, if the viewer has changed to this plan. */
  dateFrom?: string
}

type PlanProps = OfferProps & {
  /** For the only plan of a room. */
  withoutRadio?: boolean
  isSelected?: boolean
  /** Selected and locked, because it is the viewer's plan. */
  defaultSelected?: boolean
  disabled?: boolean
  onChange?: (productPrice: ProductPrice) => void
}

/** More lines with a large text size, so that the same name fits. */
const NAME_LINES = Math.max(2, Math.round(2 * SCALE))

const blocks = {
  single: { paddingVertical: 12, paddingHorizontal: 16 },
  row: {
    alignItems: "flex-start",
    gap: 12,
    marginVertical: 0,
    paddingVertical: 12,
    paddingHorizontal: 16,
  },
  own: { opacity: 1 },
  offer: { alignItems: "flex-start", gap: 4, paddingTop: 4 },
  // Stretched, so that a long word breaks at the edge of the screen.
  line: { flexDirection: "row", flexWrap: "wrap", alignSelf: "stretch", columnGap: 5 },
  title: { color: "$darkColor", fontSize: "$middleFontSize", fontWeight: "600" },
  badge: { paddingVertical: 4, paddingHorizontal: 10, borderRadius: 16 },
  days: { fontWeight: "bold" },
  date: {
    color: "$darkColor",
    fontSize: "$smallUpFontSize",
    fontStyle: "italic",
    fontWeight: "bold",
  },
  current: { color: "$primaryColor" },
  discount: { color: "$primaryColor", fontSize: "$smallUpFontSize", fontWeight: "bold" },
  description: { color: "$neutralColor", fontSize: "$smallUpFontSize" },
} satisfies StyleBlocks
