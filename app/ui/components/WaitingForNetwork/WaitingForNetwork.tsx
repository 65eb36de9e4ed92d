import { Text, type TextProps } from "../Text"
import { messages } from "./messages"

/** Shown instead of a title while the device is offline. */
export const WaitingForNetwork = (props: Omit<TextProps, "children">) => (
  <Text role="status" numberOfLines={1} {...props}>
    {messages.title()}…
  </Text>
)
