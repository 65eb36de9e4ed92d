import type { ComponentType } from "react"
import { View } from "react-native"
import { isHIX, PaymentType } from "@/foundation"
import { type StyleBlocks, useStyles } from "@/ui"
import type { PaidType } from "../paymentTypes"
import { Donate } from "./Donate"
import type { HeaderProps } from "./HeaderProps"
import { PaidLike } from "./PaidLike"
import { PayPerPost } from "./PayPerPost"

/** Shows how much is paid, and lets the user choose the amount of tips and donations. */
export const Header = (props: HeaderProps) => {
  const [styles] = useStyles([blocks])
  const Chosen = HEADERS[props.type]
  return (
    Chosen && (
      <View style={styles.header}>
        <Chosen {...props} />
      </View>
    )
  )
}

/** Undefined if the sheet shows the amount elsewhere. */
const HEADERS: Record<PaidType, ComponentType<HeaderProps> | undefined> = {
  [PaymentType.PaidLike]: isHIX ? Donate : PaidLike,
  [PaymentType.Donate]: Donate,
  [PaymentType.PayPerPost]: PayPerPost,
  [PaymentType.Product]: PayPerPost,
  [PaymentType.Subscription]: PayPerPost,
  [PaymentType.AppointmentInvite]: undefined,
}

const blocks = { header: { backgroundColor: "#fff" } } satisfies StyleBlocks
