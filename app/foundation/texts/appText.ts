import { common } from "./common"
import { type Text, text, type Value } from "./text"

/**
 * Like `text`, for messages with the placeholders "{0}" for the application's name and "{1}" for
 * its slogan. Without a `title`, its placeholder disappears together with the blank after it.
 */
export const appText = <Message extends string>(id: string, message: Message): AppText<Message> => {
  const fill = text(id, message) as (values: Record<string, Value>) => string
  return ((values: Record<string, Value> = {}) => {
    const title = values.title || NO_TITLE
    const written = fill({ ...values, title, 0: common.appName(), 1: common.appPostfix() })
    return written.replace(`${NO_TITLE} `, "")
  }) as AppText<Message>
}

const NO_TITLE = "\0"

type AppText<Message extends string> =
  Text<Message> extends (values: infer Given) => string
    ? keyof Omit<Given, "0" | "1"> extends never
      ? () => string
      : (values: Omit<Given, "0" | "1">) => string
    : never
