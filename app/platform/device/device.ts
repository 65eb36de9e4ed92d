/** The origin of the client's pages. Also available in workers, and in tests without a page. */
export const pageOrigin: string = globalThis.location?.origin ?? "http://localhost"

/**
 * The prefix of the client's own data, such as caches and group preferences. It is older than the
 * product's name, but another prefix would lose the data on existing devices.
 */
export const bundleId = "com.mivora.client"

/**
 * Whether the device runs iOS. Its tablets identify themselves as computers, but have a touch
 * screen.
 */
export const isAppleDevice = (userAgent: string, touchPoints: number): boolean =>
  /iPhone|iPad|iPod/.test(userAgent) || (/Macintosh/.test(userAgent) && touchPoints > 1)

const browser = globalThis.navigator as Navigator | undefined

/** The service knows only two kinds of device, so everything that isn't iOS counts as Android. */
export const isIOS = isAppleDevice(browser?.userAgent ?? "", browser?.maxTouchPoints ?? 0)
export const isAndroid = !isIOS

/**
 * Whether the device's screen reader stops at a whole row of a list and reads its label, and then
 * also at each text inside. Chromium on phones makes it do so. Other screen readers read only the
 * texts, unless a row has the keyboard's focus.
 */
export const readsWholeRows: boolean =
  !isIOS &&
  /Chrome/.test(browser?.userAgent ?? "") &&
  Boolean(globalThis.matchMedia?.("(hover: none) and (pointer: coarse)").matches)

/** Helps users to tell their devices apart. Browsers only reveal the kind of device. */
export const deviceName: string =
  /iPhone|iPad|Android|Windows|Macintosh|Linux/.exec(browser?.userAgent ?? "")?.[0] ?? ""
