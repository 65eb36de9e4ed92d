import {
  checkAndOpenLink,
  common,
  currencyFormat,
  failureAlert,
  isHIX,
  MONETIZATION_DASHBOARD_URL,
} from "@/foundation"
import { Icon, Loader, SettingsRow, type StyleBlocks, Text, useStyles } from "@/ui"

/**
 * An amount that the room has earned. If it isn't zero, the row can lead to its details. The row keeps
 * its height when the amount arrives, so that no switch moves under the user's finger.
 */
export const EarningRow = ({
  text,
  amount,
  bitcoin = 0,
  isLoading,
  onPress,
  disabled,
}: EarningRowProps) => {
  const [styles] = useStyles([blocks])
  const isKnown = amount !== undefined
  const hasEarned = isKnown && amount > 0
  return (
    <SettingsRow
      text={text}
      description={
        <>
          <Text style={hasEarned && styles.earned}>{isKnown ? currencyFormat(amount) : EMPTY}</Text>
          {isHIX &&
            `\n${isKnown ? common.approximatelymBTC({ btcAmount: currencyFormat(bitcoin) }) : EMPTY}`}
        </>
      }
      onPress={hasEarned ? onPress : undefined}
      disabled={disabled}
      actionElement={
        isLoading ? (
          <Loader size="small" />
        ) : (
          <Icon name="money-bag" size={24} color={hasEarned ? "$primaryColor" : "$neutralColor"} />
        )
      }
    />
  )
}

type EarningRowProps = {
  text: string
  /** Undefined until it is known. */
  amount?: number
  /** The amount in millibitcoin. One edition shows it too. */
  bitcoin?: number
  isLoading: boolean
  onPress?: () => void
  disabled?: boolean
}

export const openDashboard = () => {
  checkAndOpenLink(MONETIZATION_DASHBOARD_URL).catch(failureAlert)
}

/** A no-break space. */
const EMPTY = "\u00a0"

const blocks = { earned: { color: "$primaryColor" } } satisfies StyleBlocks
