import {
  checkAndOpenLink,
  currencyFormat,
  failureAlert,
  MONETIZATION_DASHBOARD_URL,
} from "@/foundation"
import { Icon, SettingsRow, type StyleBlocks, Text, useStyles } from "@/ui"

/** An amount that the room has earned. If it isn't zero, the row can lead to its details. */
export const EarningRow = ({ text, amount, bitcoin, onPress, disabled }: EarningRowProps) => {
  const [styles] = useStyles([blocks])
  return (
    <SettingsRow
      text={text}
      description={
        <>
          <Text style={amount > 0 && styles.earned}>{currencyFormat(amount)}</Text>
          {bitcoin && `\n${bitcoin}`}
        </>
      }
      onPress={amount > 0 ? onPress : undefined}
      disabled={disabled}
      actionElement={
        <Icon name="money-bag" size={24} color={amount > 0 ? "$primaryColor" : "$neutralColor"} />
      }
    />
  )
}

type EarningRowProps = {
  text: string
  amount: number
  /** The amount in millibitcoin, as a text. */
  bitcoin?: string
  onPress?: () => void
  disabled?: boolean
}

export const openDashboard = () => {
  checkAndOpenLink(MONETIZATION_DASHBOARD_URL).catch(failureAlert)
}

const blocks = { earned: { color: "$primaryColor" } } satisfies StyleBlocks
