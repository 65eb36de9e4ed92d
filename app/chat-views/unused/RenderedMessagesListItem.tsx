import { memo } from "react"
import { findForwarded } from "./olderMessage"
import { RenderedMessage, type RenderedMessageProps } from "./RenderedMessage"

/** A message, or the original of a forwarded message. */
export const RenderedMessagesListItem = memo((props: Omit<RenderedMessageProps, "isForwarded">) => {
  const forwarded = findForwarded(props)
  if (!forwarded) return <RenderedMessage {...props} isForwarded={false} />
  const { content, onResend } = props
  return (
    <RenderedMessage
      {...props}
      {...forwarded}
      isForwarded
      // Send the message as a forward, not with the content of the original.
      onResend={onResend && ((event) => onResend({ ...event, content }))}
    />
  )
})
