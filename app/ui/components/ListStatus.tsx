import { View } from "react-native"
import { controls } from "@/foundation"
import { type StyleBlocks, useStyles } from "../theme"
import { Button } from "./Button"
import { Loader } from "./Loader"
import { Text } from "./Text"

/** The end of a list that is being loaded, or could not be loaded. */
export const ListStatus = ({ isLoading = false, error, onReload }: ListStatusProps) => {
  const [styles] = useStyles([blocks])
  if (isLoading) return <Loader containerStyles={blocks.loader} />
  if (!error) return null
  return (
    <View role="alert" style={styles.error}>
      <Text style={styles.message}>{error}</Text>
      {onReload && (
        <Button type="clear" color="primary" title={controls.reload()} onPress={() => onReload()} />
      )}
    </View>
  )
}

export type ListStatusProps = {
  isLoading?: boolean
  /** The message of the error. */
  error?: string
  onReload?: () => unknown
}

const blocks = {
  loader: { padding: 16 },
  error: { alignItems: "center", padding: 16 },
  message: { color: "$errorColor", fontSize: "$middleFontSize", textAlign: "center" },
} satisfies StyleBlocks
