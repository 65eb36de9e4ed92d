/*
 * Draws one row of the payment list: the payer's avatar and name, and below them the amount beside
 * a second text. `isHIX` decides whether that second text is the approximate mBTC value or the
 * date of the payment, and it picks the colour of the amount too. Pressing the row opens
 * `MemberProfile` with the `userId` of the payer. The row is wrapped in `memo`, so a parent has to
 * pass the same `isOpening` function each time for unchanged rows to be skipped.
 */
import { memo } from "react"
import { View } from "react-native"
import { common, currencyFormat, isHIX, SCALE } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { Avatar, EnteringRow, type StyleBlocks, Text, TouchableHighlight, useStyles } from "@/ui"
import { useFormattedDate } from "@/ui/hooks"

/** One payment. Leads to the profile of the person who paid. */
export const DonorRow = memo(
  ({
    userId,
    name,
    avatar,
    amount,
    mbtcAmount = 0,
    currency,
    created,
    index,
    isOpening,
  }: DonorRowProps) => {
    const [styles] = useStyles([blocks])
    // Called even when `isHIX` replaces the date, since React needs the same hooks in the same
    // order on each render.
    const date = useFormattedDate(created, DAY)
    // The name may take more lines as `SCALE` grows: 1.4 rounds to one line, 1.5 to two.
    return (
      <EnteringRow index={index} pause={100} isOpening={isOpening}>
        <TouchableHighlight
          onPress={() => Navigation.navigate("MemberProfile", { id: userId })}
          style={styles.row}
        >
          <Avatar rounded size={36} title={name} source={avatar ? { uri: avatar } : undefined} />
          <View style={styles.lines}>
            <Text numberOfLines={Math.round(SCALE)} style={styles.name}>
              {name}
            </Text>
            <View style={styles.secondLine}>
              <Text style={styles.amount}>{currencyFormat(amount, currency ?? undefined)}</Text>
              <Text style={styles.date}>
                {isHIX ? common.approximatelymBTC({ btcAmount: mbtcAmount }) : date}
              </Text>
            </View>
          </View>
        </TouchableHighlight>
      </EnteringRow>
    )
  },
)

type DonorRowProps = {
  userId: string
  name: string
  /**
   * Null, a missing value and an empty string all leave `Avatar` without a source, just with the
   * name as its title.
   */
  avatar?: string | null
  amount: number
  /** The same amount in mBTC. */
  mbtcAmount?: number
  currency?: string | null
  created: string
  /** The place in the list. */
  index: number
  /** See `EnteringRow`. */
  isOpening: () => boolean
}

const DAY = { day: "2-digit", month: "short", year: "numeric" } as const

/**
 * `marginLeft: "auto"` keeps the date at the right edge even when it wraps onto a line of its own.
 */
const blocks = {
  row: {
    flexDirection: "row",
    alignItems: "center",
    gap: 12,
    paddingVertical: 10,
    paddingHorizontal: 16,
  },
  lines: { flex: 1, gap: 2 },
  name: { color: "$darkColor", fontSize: "$middleFontSize" },
  secondLine: { flexDirection: "row", flexWrap: "wrap", justifyContent: "space-between", gap: 4 },
  amount: { color: isHIX ? "$darkColor" : "$neutralColor", fontSize: "$smallUpFontSize" },
  date: { marginLeft: "auto", color: "$neutralColor", fontSize: "$smallFontSize" },
} satisfies StyleBlocks
