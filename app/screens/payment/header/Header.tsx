import { View } from "react-native"
import { isHIX, PaymentType } from "@/foundation"
import { type StyleBlocks, useStyles } from "@/ui"
import { Donate } from "./Donate"
import type { HeaderProps } from "./HeaderProps"
import { PaidLike } from "./PaidLike"
import { PayPerPost } from "./PayPerPost"

/** Shows how much is paid, and lets the user choose the amount of tips and donations. */
export const Header = (props: HeaderProps) => {
  const [styles] = useStyles([blocks])
  const Chosen = headerFor(props.type)
  return (
    Chosen && (
      <View style={styles.header}>
        <Chosen {...props} />
      </View>
    )
  )
}

const headerFor = (type: HeaderProps["type"]) => {
  switch (type) {
    case PaymentType.PaidLike:
      return isHIX ? Donate : PaidLike
    case PaymentType.Donate:
      return Donate
    case PaymentType.AppointmentInvite:
      return undefined
    default:
      return PayPerPost
  }
}

const blocks = { header: { backgroundColor: "#fff" } } satisfies StyleBlocks
