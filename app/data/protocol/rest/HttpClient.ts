/*
 * Joins the endpoint groups into one client, handing each group the client being built so that its
 * functions share that client's settings and credentials.
 */
import { Http } from "@/platform/http"
import { accountEndpoints } from "./endpoints/accounts"
import { appointmentEndpoints } from "./endpoints/appointments"
import { mediaEndpoints } from "./endpoints/media"
import { memberEndpoints } from "./endpoints/members"
import { messageEndpoints } from "./endpoints/messages"
import { paymentEndpoints } from "./endpoints/payments"
import { preferenceEndpoints } from "./endpoints/preferences"
import { productEndpoints } from "./endpoints/products"
import { roomEndpoints } from "./endpoints/rooms"
import { signInEndpoints } from "./endpoints/signIn"
import { statisticEndpoints } from "./endpoints/statistics"
import { subscriptionEndpoints } from "./endpoints/subscriptions"
import { topicEndpoints } from "./endpoints/topics"
import { userEndpoints } from "./endpoints/users"

/** All endpoints of the service. The functions don't use `this`, so they can be passed on. */
export type HttpClient = Http & ReturnType<typeof createEndpoints>

/**
 * The cast tells TypeScript about the functions that `Object.assign` adds as own properties.
 * `createEndpoints` is a constant defined below, so a client can be created only after that
 * definition has run.
 */
export const HttpClient = class extends Http {
  constructor() {
    super()
    Object.assign(this, createEndpoints(this))
  }
} as new () => HttpClient

/**
 * If two groups use the same name, the later one silently replaces the earlier.
 */
const createEndpoints = (http: Http) => ({
  ...signInEndpoints(http),
  ...accountEndpoints(http),
  ...userEndpoints(http),
  ...preferenceEndpoints(http),
  ...roomEndpoints(http),
  ...memberEndpoints(http),
  ...topicEndpoints(http),
  ...messageEndpoints(http),
  ...mediaEndpoints(http),
  ...paymentEndpoints(http),
  ...subscriptionEndpoints(http),
  ...statisticEndpoints(http),
  ...productEndpoints(http),
  ...appointmentEndpoints(http),
})
