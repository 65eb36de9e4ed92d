import type { Subscription } from "@/platform/events"

export declare function isConnected(): boolean
export declare function onConnectionChange(listener: (connected: boolean) => void): Subscription
/** Follows `isConnected` in a view. */
export declare function useIsConnected(): boolean

/**
 * Waits a bounded time for the network, then runs one of the two handlers. Ends with that handler,
 * and fails as it does.
 */
export declare function timeoutNetInfo(
  success: () => unknown,
  failure: () => unknown,
): Promise<void>
