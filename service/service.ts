import type { Faults } from "./control/faults.ts"
import type { SignInCodes } from "./endpoints/signIn.ts"
import type { ZekUsers } from "./endpoints/signInZek.ts"
import type { Files } from "./files/answerFiles.ts"
import type { PushKeys } from "./push/keys.ts"
import type { Connections } from "./socket/connections.ts"
import type { Store } from "./store/store.ts"

/** The newest version of the client. Without `url` it is installed by loading the page again. */
export type PublishedVersion = {
  version: string
  /** The release notes. */
  description: string
  mandatory: boolean
  url?: string
  alternativeUrl?: string
}

export const FIRST_VERSION: PublishedVersion = {
  version: "1.0.0",
  description: "",
  mandatory: false,
}

/** The state of one running service, passed to every handler. */
export type Service = {
  store: Store
  connections: Connections
  codes: SignInCodes
  zekUsers: ZekUsers
  files: Files
  faults: Faults
  pushKeys: PushKeys
  /** It serves the medical edition, in which only doctors offer appointments. */
  isMedical: boolean
  version: PublishedVersion
  /** Shows a line in the terminal. */
  announce: (line: string) => void
}
