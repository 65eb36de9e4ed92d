import { accounts, people } from "./accounts.ts"
import { links } from "./links.ts"
import { messages, reactions } from "./messages.ts"
import { money } from "./money.ts"
import { preferences } from "./preferences.ts"
import { published } from "./public.ts"
import { invitations, rooms } from "./rooms.ts"
import { signIn } from "./signIn.ts"
import { topics } from "./topics.ts"
import { uploads } from "./uploads.ts"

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
  links,
  uploads,
  published,
  money,
]
