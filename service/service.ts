import type { Faults } from "./control/faults.ts"
import type { SignInCodes } from "./endpoints/signIn.ts"
import type { ZekUsers } from "./endpoints/signInZek.ts"
import type { Files } from "./files/answerFiles.ts"
import type { PushKeys } from "./push/keys.ts"
import type { Connections } from "./socket/connections.ts"
import type { Store } from "./store/store.ts"

/** The state of one running service, passed to every handler. */
export type Service = {
  store: Store
  connections: Connections
  codes: SignInCodes
  zekUsers: ZekUsers
  files: Files
  faults: Faults
  pushKeys: PushKeys
  /** Shows a line in the terminal. */
  announce: (line: string) => void
}
