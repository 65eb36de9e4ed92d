import { pageOrigin } from "@/platform/device"
import { Http } from "@/platform/http"

/** For browser tests: the controls of the local service, for instance to simulate failures. */
const controls = new Http()
controls.baseURL = `${pageOrigin}/control`

export type SignedIn = {
  id: number
  phone: string
  name: string
  deviceId: string
  password: string
  /** The credentials after "Basic " in the `Authorization` header. */
  token: string
}

/** Signs in a new user, unless the phone number of an existing one is given. */
export const signIn = async (
  name = "Ann",
  phone = `+35840${Math.random().toFixed(7).slice(2)}`,
): Promise<SignedIn> => (await controls.post<SignedIn>("/sign-in", { phone, name })).data

/** Calls a control of the local service. `service/control` describes their settings and results. */
export const control = async <Answer = unknown>(
  name:
    | "code"
    | "fault"
    | "clear-faults"
    | "drop"
    | "push"
    | "history"
    | "group"
    | "reset"
    | "sign-out"
    | "subscription"
    | "end-period"
    | "charges",
  { phone }: Pick<SignedIn, "phone">,
  settings: object = {},
): Promise<Answer> => (await controls.post<Answer>(`/${name}`, { phone, ...settings })).data
