import { accounts, people } from "./accounts.ts"
import { appointments } from "./appointments.ts"
import { earnings } from "./earnings.ts"
import { empty } from "./empty.ts"
import { invitations } from "./invitations.ts"
import { links } from "./links.ts"
import { messages, reactions } from "./messages.ts"
import { payments } from "./payments.ts"
import { preferences } from "./preferences.ts"
import { previews } from "./previews.ts"
import { products } from "./products.ts"
import { published } from "./public.ts"
import { redEnvelopes } from "./redEnvelopes.ts"
import { rooms } from "./rooms.ts"
import { signIn } from "./signIn.ts"
import { signInZek } from "./signInZek.ts"
import { subscriptions } from "./subscriptions.ts"
import { topics } from "./topics.ts"
import { uploads } from "./uploads.ts"

/** All endpoints, one file per subject. Add new files here. */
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
  products,
  redEnvelopes,
  payments,
  earnings,
  subscriptions,
  appointments,
  empty,
]
