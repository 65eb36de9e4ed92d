/** Methods of an analytics provider. Calls are not awaited, and their errors are ignored. */
export type AnalyticsProvider = {
  /** `id` is empty after the user has signed out. */
  setUserId(id: string): unknown
  setUserProperty(name: string, value: string | undefined): unknown
  logEvent(name: string, parameters?: Parameters): unknown
  logJoinRoom(room: { roomId: string }): unknown
  logMessageCreation(message: Parameters): unknown
  logMessageReaction(reaction: Parameters): unknown
  logPurchase(purchase: Parameters): unknown
  /** Starts the second analytics channel. */
  initFBAnalytics(): unknown
  logFBEvent(name: string, parameters?: Parameters): unknown
}

type Parameters = Record<string, unknown>

/** Forwards events to the connected provider. Without one, nothing is stored or sent. */
export const Analytics: AnalyticsProvider = {
  setUserId: (id) => record((to) => to.setUserId(id)),
  setUserProperty: (name, value) => record((to) => to.setUserProperty(name, value)),
  logEvent: (name, parameters) => record((to) => to.logEvent(name, parameters)),
  logJoinRoom: (room) => record((to) => to.logJoinRoom(room)),
  logMessageCreation: (message) => record((to) => to.logMessageCreation(message)),
  logMessageReaction: (reaction) => record((to) => to.logMessageReaction(reaction)),
  logPurchase: (purchase) => record((to) => to.logPurchase(purchase)),
  initFBAnalytics: () => record((to) => to.initFBAnalytics()),
  logFBEvent: (name, parameters) => record((to) => to.logFBEvent(name, parameters)),
}

export const connectAnalytics = (next: AnalyticsProvider | undefined): void => {
  provider = next
}

let provider: AnalyticsProvider | undefined

const record = (call: (to: AnalyticsProvider) => unknown): void => {
  const to = provider
  if (to) (async () => call(to))().catch(() => undefined)
}
