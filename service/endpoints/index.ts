import { accounts, people } from "./accounts.ts"
import { empty } from "./empty.ts"
import { links } from "./links.ts"
import { messages, reactions } from "./messages.ts"
import { preferences } from "./preferences.ts"
import { previews } from "./previews.ts"
import { published } from "./public.ts"
import { invitations, rooms } from "./rooms.ts"
import { signIn } from "./signIn.ts"
import { signInZek } from "./signInZek.ts"
import { topics } from "./topics.ts"
import { uploads } from "./uploads.ts"

/** Each subject has its file. A new one is answered as soon as it stands here. */
export const endpoints = [
  signIn,
  signInZek,
  accounts,
  people,
  preferences,
  rooms,
  invitations,
  topics,
  messages,
  reactions,
  links,
  previews,
  uploads,
  published,
  empty,
]
