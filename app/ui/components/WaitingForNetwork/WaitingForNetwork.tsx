import { Text, type TextProps } from "../Text"
import { messages } from "./messages"

/** Stands in the place of a title while there is no network. */
export const WaitingForNetwork = (props: Omit<TextProps, "children">) => (
  <Text role="status" numberOfLines={1} {...props}>
    {messages.title()}…
  </Text>
)
