import { BottomSheet } from "@/ui"
import type { PaymentProps } from "./types"

/** The sheet through which the user pays for everything. */
export const Payment = ({ isVisible, onHide }: PaymentProps) => (
  <BottomSheet isVisible={isVisible} onHide={onHide}>
    {() => null}
  </BottomSheet>
)
