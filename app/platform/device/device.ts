/** Where the client's pages come from; also answers in a worker, and in tests without a page. */
export const pageOrigin: string = globalThis.location?.origin ?? "http://localhost"

/**
 * The name under which the client keeps what is its own: caches, group preferences. It is older
 * than the product's name; devices that have such data would lose it with another one.
 */
export const bundleId = "com.mivora.client"

/** Phones and tablets of one maker; its tablets call themselves computers, but have a touch screen. */
export const isAppleDevice = (userAgent: string, touchPoints: number): boolean =>
  /iPhone|iPad|iPod/.test(userAgent) || (/Macintosh/.test(userAgent) && touchPoints > 1)

const browser = globalThis.navigator as Navigator | undefined

/** The service knows two kinds of device: whatever is not the one counts as the other. */
export const isIOS = isAppleDevice(browser?.userAgent ?? "", browser?.maxTouchPoints ?? 0)
export const isAndroid = !isIOS

/** A name by which people tell their devices apart, as far as a browser gives one. */
export const deviceName: string =
  /iPhone|iPad|Android|Windows|Macintosh|Linux/.exec(browser?.userAgent ?? "")?.[0] ?? ""
