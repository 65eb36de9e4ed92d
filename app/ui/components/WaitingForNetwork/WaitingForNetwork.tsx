import { Text, type TextProps } from "../Text"
import { texts } from "./texts"

/** Shown instead of a title while the device is offline. */
export const WaitingForNetwork = (props: Omit<TextProps, "children">) => (
  <Text role="status" numberOfLines={1} {...props}>
    {texts.title()}…
  </Text>
)
