export { Http, type HttpConfig, type HttpPromise } from "./Http"
export { HttpError, type HttpResponse } from "./HttpError"
export { decodeJSON, encodeJSON } from "./json"
