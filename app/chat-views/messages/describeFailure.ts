import { alerts, common, MAX_MESSAGE_CONTENT_LENGTH, SendingFailure } from "@/foundation"
import { messages } from "./messages"

/** Says why a message was not sent: see `failure` of `Message`. */
export const describeFailure = (failure: string): string => TEXTS.get(failure)?.() ?? failure

const TEXTS = new Map<string, () => string>([
  [SendingFailure.TOPIC_DELETED, messages.topicDeleted],
  [
    SendingFailure.TEXT_TOO_LONG,
    () => alerts.messageTooLongBody({ limit: MAX_MESSAGE_CONTENT_LENGTH }),
  ],
  [SendingFailure.FILE_NOT_UPLOADED, messages.fileNotUploaded],
  [SendingFailure.NO_TOPIC, messages.noTopic],
  [SendingFailure.NO_ANSWER, messages.noAnswer],
  [SendingFailure.OUTDATED, messages.outdated],
  // The words of the service.
  ["Comments are disabled", common.commentsDisabled],
])
