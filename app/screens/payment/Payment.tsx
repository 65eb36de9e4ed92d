import { BottomSheet } from "@/ui"
import { Content } from "./content"
import type { PaymentProps } from "./types"

/** The sheet through which the user pays for everything. */
export const Payment = ({ isVisible, onHide, paymentType }: PaymentProps) => (
  <BottomSheet isVisible={isVisible} onHide={onHide}>
    {() => <Content paymentType={paymentType} />}
  </BottomSheet>
)
