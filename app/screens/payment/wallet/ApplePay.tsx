/*
 * Fills WalletPanel with the Apple Pay button, stretched to the full width and labelled for an
 * in-store payment unless the caller chooses otherwise.
 */
import type { ApplePayProps } from "../types"
import { ApplePayButton } from "./ApplePayButton"
import { WalletPanel } from "./WalletPanel"

export const ApplePay = ({ type = "inStore", ...rest }: ApplePayProps) => (
  <WalletPanel
    {...rest}
    name="Apple Pay"
    renderButton={(button) => <ApplePayButton {...button} type={type} width="100%" height={60} />}
  />
)
