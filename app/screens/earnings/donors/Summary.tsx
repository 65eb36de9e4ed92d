/*
 * Shows the heading of the payment list: a sentence with the number of people and the total. For a
 * red envelope the sentence counts what has been taken so far, so the remaining sums are
 * subtracted first. When `isHIX` is set and the envelope has been loaded, three lines about the
 * envelope and a separator come above it. The sentence itself doesn't wait for the envelope.
 */
import { addDays, format } from "date-fns"
import { View } from "react-native"
import { useGetRedEnvelope } from "@/data/hooks"
import { common, currencyFormat, isHIX, PaymentType } from "@/foundation"
import { Icon, RenderedSeparator, type StyleBlocks, Text, useStyles } from "@/ui"
import { texts } from "./texts"

/** How many people paid, or opened a red envelope, and how much in total. */
export const Summary = ({
  type,
  roomId,
  redEnvelopeId,
  peopleCount,
  amounts: {
    totalAmount = 0,
    totalElements = 0,
    remainingUsd = 0,
    totalMbtcAmount = 0,
    remainingMBtc = 0,
  },
}: SummaryProps) => {
  const [styles] = useStyles([blocks])
  // Runs for other payment types as well, because a hook can't be called conditionally. Its result
  // is used for red envelopes only.
  const { data: envelope } = useGetRedEnvelope({ id: redEnvelopeId, roomId })
  const isEnvelope = type === PaymentType.RedEnvelope
  // An envelope of 10 mBTC with 4 remaining gives 6. For other types `remainingMBtc` is ignored.
  const mbtc = totalMbtcAmount - (isEnvelope ? remainingMBtc : 0)
  // Both sentences take the same values. Without `isHIX`, `btcAmount` is empty and its brackets
  // disappear with it.
  const values = {
    peopleCount,
    totalAmount: currencyFormat(totalAmount - (isEnvelope ? remainingUsd : 0)),
    btcAmount: isHIX ? `(${common.approximatelymBTC({ btcAmount: mbtc })})` : "",
  }
  // An offer ends one calendar day after its creation, shown in the local time zone: 14 May at
  // 09:30 becomes "09:30  15/05/2026".
  return (
    <View style={styles.summary}>
      {isHIX && isEnvelope && envelope && (
        <>
          <Information
            title={texts.activeTill()}
            value={format(addDays(envelope.created, 1), "HH:mm  dd/MM/yyyy")}
          />
          <Information
            title={texts.totalAmountOfGifts()}
            value={`$${currencyFormat(envelope.price)}`}
          />
          <Information title={texts.numberOfEnvelopes()} value={String(totalElements)} />
          <RenderedSeparator />
        </>
      )}
      <View style={styles.totalRow}>
        <Text testID="donor_list_total" style={styles.total}>
          {isEnvelope ? texts.peopleGotGifts(values) : texts.peopleDonated(values)}
        </Text>
        {!isHIX && <Icon name="money-bag" size={14} color="$neutralColor" />}
      </View>
    </View>
  )
}

type SummaryProps = {
  /**
   * Any value except `PaymentType.RedEnvelope`, even none, leads to the sentence about donations.
   */
  type?: string
  roomId?: string
  redEnvelopeId?: string
  peopleCount: number
  /**
   * The object is required because it is destructured at once, but each absent sum counts as 0.
   */
  amounts: {
    totalAmount?: number
    totalElements?: number
    remainingUsd?: number
    totalMbtcAmount?: number
    remainingMBtc?: number
  }
}

const Information = ({ title, value }: { title: string; value: string }) => {
  const [styles] = useStyles([blocks])
  return (
    <View style={styles.information}>
      <Text style={styles.title}>{title}</Text>
      <Text>{value}</Text>
    </View>
  )
}

/**
 * `flexShrink` on the total lets a long sentence wrap instead of pushing the icon out of the row.
 */
const blocks = {
  summary: { gap: 12, paddingTop: 16, paddingBottom: 8, paddingHorizontal: 16 },
  information: { flexDirection: "row", flexWrap: "wrap", justifyContent: "space-between", gap: 8 },
  title: { color: "$neutralColor" },
  totalRow: { flexDirection: "row", alignItems: "center", gap: 6 },
  total: {
    flexShrink: 1,
    color: "$neutralColor",
    fontSize: "$smallFontSize",
    fontWeight: "bold",
    textTransform: "uppercase",
  },
} satisfies StyleBlocks
