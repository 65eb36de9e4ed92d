import { alerts, common, MAX_MESSAGE_CONTENT_LENGTH, SendingFailure } from "@/foundation"
import { texts } from "./texts"

/** Says why a message was not sent: see `failure` of `Message`. */
export const describeFailure = (failure: string): string => TEXTS.get(failure)?.() ?? failure

const TEXTS = new Map<string, () => string>([
  [SendingFailure.TOPIC_DELETED, texts.topicDeleted],
  [
    SendingFailure.TEXT_TOO_LONG,
    () => alerts.messageTooLongBody({ limit: MAX_MESSAGE_CONTENT_LENGTH }),
  ],
  [SendingFailure.FILE_NOT_UPLOADED, texts.fileNotUploaded],
  [SendingFailure.NO_TOPIC, texts.noTopic],
  [SendingFailure.NO_ANSWER, texts.noAnswer],
  [SendingFailure.OUTDATED, texts.outdated],
  // The words of the service.
  ["Comments are disabled", common.commentsDisabled],
])
