import { useState } from "react"
import { PaymentType } from "@/foundation"
import { isIOS } from "@/platform/device"
import { Card } from "../card"
import type { CardProps } from "../types"
import { ApplePay, GooglePay } from "../wallet"

/** Lets the user choose the amount and how to pay. */
export const Content = ({ paymentType }: { paymentType: PaymentType }) => {
  const [panel, setPanel] = useState<"Card" | "Wallet">()
  const closePanel = () => setPanel(undefined)
  const getClientSecret: CardProps["onGetClientSecret"] = async () => undefined
  const isBought = paymentType === PaymentType.Product || paymentType === PaymentType.PayPerPost
  const wallet = {
    isOpen: panel === "Wallet",
    onBack: closePanel,
    onPressPaymentMethod: async () => {},
  }
  return (
    <>
      <Card
        isOpen={panel === "Card"}
        paymentType={paymentType}
        onBack={closePanel}
        onGetClientSecret={getClientSecret}
        onPaymentProcess={async () => {}}
      />
      {isIOS ? (
        <ApplePay {...wallet} type={isBought ? "buy" : "inStore"} />
      ) : (
        <GooglePay {...wallet} />
      )}
    </>
  )
}
