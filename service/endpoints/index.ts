import { accounts, people } from "./accounts.ts"
import { messages, reactions } from "./messages.ts"
import { preferences } from "./preferences.ts"
import { invitations, rooms } from "./rooms.ts"
import { signIn } from "./signIn.ts"
import { topics } from "./topics.ts"

/** Each subject has its file. A new one is answered as soon as it stands here. */
export const endpoints = [
  signIn,
  accounts,
  people,
  preferences,
  rooms,
  invitations,
  topics,
  messages,
  reactions,
]
