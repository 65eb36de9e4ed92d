import {
  alerts,
  common,
  lookUp,
  MAX_MESSAGE_CONTENT_LENGTH,
  type SendingFailure,
} from "@/foundation"
import { texts } from "./texts"

/** Says why a message was not sent: see `failure` of `Message`. */
export const describeFailure = (failure: string): string => lookUp(TEXTS, failure)?.() ?? failure

const TEXTS: Record<SendingFailure | "Comments are disabled", () => string> = {
  TOPIC_DELETED: texts.topicDeleted,
  TEXT_TOO_LONG: () => alerts.messageTooLongBody({ limit: MAX_MESSAGE_CONTENT_LENGTH }),
  FILE_NOT_UPLOADED: texts.fileNotUploaded,
  NO_TOPIC: texts.noTopic,
  NO_ANSWER: texts.noAnswer,
  OUTDATED: texts.outdated,
  // The words of the service.
  "Comments are disabled": common.commentsDisabled,
}
