import { pageOrigin } from "@/platform/device"
import { Http } from "@/platform/http"

/** For browser tests: the local service answers there, with switches for what shall go wrong. */
const switches = new Http()
switches.baseURL = `${pageOrigin}/control`

export type SignedIn = {
  id: number
  phone: string
  name: string
  deviceId: string
  password: string
  /** What follows "Basic " in the authorization. */
  token: string
}

/** Somebody whom no other test knows, unless a number is given. */
export const signIn = async (
  name = "Ann",
  phone = `+35840${Math.random().toFixed(7).slice(2)}`,
): Promise<SignedIn> => (await switches.post<SignedIn>("/sign-in", { phone, name })).data

/** `service/control` says what there is, what it takes and what it answers. */
export const turn = async <Answer = unknown>(
  name: "code" | "fault" | "clear-faults" | "drop" | "push" | "history" | "reset" | "sign-out",
  { phone }: Pick<SignedIn, "phone">,
  settings: object = {},
): Promise<Answer> => (await switches.post<Answer>(`/${name}`, { phone, ...settings })).data
