import { AUTH_METHOD } from "@/foundation"
import { useRouteParameters } from "@/platform/navigation"
import { AuthPhoneVerificationScreen } from "./verification/AuthPhoneVerificationScreen"
import { AuthZekVerificationScreen } from "./zek/AuthZekVerificationScreen"

/** Verifies the code from the SMS or from the identity service. */
export const AuthVerificationScreen = () => {
  const { method = AUTH_METHOD } = useRouteParameters("AuthVerification")
  return method === "phone" ? <AuthPhoneVerificationScreen /> : <AuthZekVerificationScreen />
}
