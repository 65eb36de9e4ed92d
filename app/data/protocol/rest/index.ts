export type { HttpError, HttpPromise, HttpResponse } from "@/platform/http"
export { HttpClient } from "./HttpClient"
