import { View } from "react-native"
import { Overlay, type StyleBlocks, Text, useStyles } from "@/ui"

/** A placeholder for the payment and product sheets, which are not built yet. */
export const PaymentSheet = ({ isVisible, onHide }: PaymentSheetProps) => {
  const [styles] = useStyles([blocks])
  return (
    <Overlay centered isVisible={isVisible} onClose={onHide}>
      <View style={styles.card}>
        <Text>This part of the client is being built.</Text>
      </View>
    </Overlay>
  )
}

export type PaymentSheetProps = { isVisible: boolean; onHide: () => void }

const blocks = {
  card: { padding: 24, borderRadius: 12, backgroundColor: "#fff" },
} satisfies StyleBlocks
