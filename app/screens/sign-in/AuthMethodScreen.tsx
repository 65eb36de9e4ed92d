import { AUTH_METHOD } from "@/foundation"
import { useRouteParameters } from "@/platform/navigation"
import { AuthPhoneMethodScreen } from "./method/AuthPhoneMethodScreen"
import { AuthZekMethodScreen } from "./zek/AuthZekMethodScreen"

/** Asks for the phone number, or for the user name at the identity service. */
export const AuthMethodScreen = () => {
  const { method = AUTH_METHOD } = useRouteParameters("AuthMethod")
  return method === "phone" ? <AuthPhoneMethodScreen /> : <AuthZekMethodScreen />
}
