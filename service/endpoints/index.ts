import { accounts, people } from "./accounts.ts"
import { preferences } from "./preferences.ts"
import { signIn } from "./signIn.ts"

/** Each subject has its file. A new one is answered as soon as it stands here. */
export const endpoints = [signIn, accounts, people, preferences]
