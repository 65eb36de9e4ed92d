/*
 * Casts an object with one link, received as `link` or `chatLink`.
 */
import { record } from "./caster"
import { LinkJSONSchema } from "./shared"

export const LinkDatabaseJSONSchema = record({ link: LinkJSONSchema }, { chatLink: "link" })
