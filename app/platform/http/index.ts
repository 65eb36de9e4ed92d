export { Http, type HttpConfig, type HttpPromise } from "./Http"
export {
  ForeignReplyError,
  HttpError,
  type HttpResponse,
  isCanceled,
  isRefusal,
  isUnanswered,
  isUnreachable,
} from "./HttpError"
export { decodeFirstEntries, decodeJSON, encodeJSON } from "./json"
export { failUnanswered, repeatUnanswered } from "./repeatUnanswered"
export { getServiceTime } from "./serviceTime"
export { TIME_TO_ANSWER, within } from "./within"
