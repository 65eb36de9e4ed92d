import type { ReactElement } from "react"
import { View } from "react-native"
import { common, controls } from "@/foundation"
import { useIsConnected, useRetry } from "@/platform/network"
import { type StyleBlocks, useStyles } from "../theme"
import { Button } from "./Button"
import { EmptyData } from "./EmptyData"
import { Loader } from "./Loader"
import { Text } from "./Text"
import { texts as waiting } from "./WaitingForNetwork/texts"

/**
 * What follows the rows of a list: that more are being loaded, or why they couldn't be loaded. The
 * list then loads again when the user presses the button, and when the network returns. Without
 * rows, this takes the place of the list.
 */
export const ListStatus = ({
  isLoading = false,
  error,
  onReload,
  hasRows = false,
  empty = null,
}: ListStatusProps) => {
  const [styles] = useStyles([blocks])
  const isConnected = useIsConnected()
  const hasFailed = Boolean(error) && !isLoading
  useRetry(hasFailed, () => onReload?.())
  if (isLoading) return <Loader containerStyles={hasRows ? blocks.end : blocks.page} />
  if (!hasFailed) return hasRows ? null : empty

  const message = `${common.loadingFailed()}\n${isConnected ? error : waiting.title()}`
  const button = onReload && (
    <Button type="clear" color="primary" title={controls.reload()} onPress={() => onReload()} />
  )
  if (!hasRows) {
    return (
      <EmptyData role="alert" iconName="warning" description={message}>
        {button}
      </EmptyData>
    )
  }
  return (
    <View role="alert" style={styles.end}>
      <Text style={styles.message}>{message}</Text>
      {button}
    </View>
  )
}

export type ListStatusProps = {
  isLoading?: boolean
  /** The message of the error. */
  error?: string
  onReload?: () => unknown
  /** The list has rows, so this is only its end. */
  hasRows?: boolean
  /** Shown if the list is complete and has no rows: `EmptyData` or `NoResults`. */
  empty?: ReactElement | null
}

const blocks = {
  end: { alignItems: "center", padding: 16 },
  page: { marginTop: "25%" },
  message: { color: "$neutralColor", fontSize: "$middleFontSize", textAlign: "center" },
} satisfies StyleBlocks
