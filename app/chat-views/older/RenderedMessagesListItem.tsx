import { memo } from "react"
import { findForwarded } from "./olderMessage"
import { RenderedMessage, type RenderedMessageProps } from "./RenderedMessage"

/** A message, or the one that it forwards. */
export const RenderedMessagesListItem = memo((props: Omit<RenderedMessageProps, "isForwarded">) => {
  const forwarded = findForwarded(props)
  if (!forwarded) return <RenderedMessage {...props} isForwarded={false} />
  const { content, onResend } = props
  return (
    <RenderedMessage
      {...props}
      {...forwarded}
      isForwarded
      // It is sent as the forward that it is.
      onResend={onResend && ((event) => onResend({ ...event, content }))}
    />
  )
})
