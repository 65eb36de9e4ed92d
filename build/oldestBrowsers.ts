import type { CompatStatement, Identifier, SimpleSupportStatement } from "@mdn/browser-compat-data"
import type { Plugin } from "vite"

/** The oldest browsers that the client supports, with their first supported version. */
const OLDEST = { safari_ios: 17, chrome: 120, firefox: 128 } as const

/** The build rewrites newer syntax and styles for these browsers. */
export const syntaxTarget = [
  `ios${OLDEST.safari_ios}`,
  `chrome${OLDEST.chrome}`,
  `firefox${OLDEST.firefox}`,
]

/**
 * Newer functions that the client and its packages use only where they exist. Without the
 * last groups, videos are sent as they are.
 */
const OPTIONAL = [
  ...["Error.captureStackTrace", "Symbol.dispose", "Symbol.asyncDispose", "new PaymentRequest"],
  ...["Uint8Array.fromHex", ".toHex()", ".toBase64()", ".transferToFixedLength()"],
  ...["new VideoFrame", "new AudioData", "new EncodedVideoChunk", "new EncodedAudioChunk"],
  ...["VideoEncoder", "VideoDecoder", "AudioEncoder", "AudioDecoder"].flatMap((name) => [
    `new ${name}`,
    `${name}.isConfigSupported`,
  ]),
]

/**
 * Fails the build if the client or one of its packages uses a function that the oldest browsers
 * lack. The code shows no types, so methods are recognised by their names, and only those of the
 * language itself.
 */
export const checkFunctions = (): Plugin => ({
  name: "check-functions",
  apply: "build",
  generateBundle: async (_options, bundle) => {
    known ??= readCompatibility()
    const findNewer = await known
    for (const output of Object.values(bundle)) {
      if (output.type !== "chunk") continue
      const found = findNewer(output.code).filter((name) => !OPTIONAL.includes(name))
      if (!found.length) continue
      throw new Error(`Some browsers lack ${found.join(", ")}, see ${output.fileName}`)
    }
  },
})

let known: ReturnType<typeof readCompatibility> | undefined

const readCompatibility = async () => {
  const { default: data } = await import("@mdn/browser-compat-data/forLegacyNode")
  const builtins = data.javascript.builtins as Record<string, Identifier>
  const objects: Record<string, Identifier | undefined> = { ...data.api, ...builtins }
  const newerMethods = new Set<string>()
  const olderMethods = new Set<string>()
  for (const [name, object] of Object.entries(builtins)) {
    // Without an object, nothing can call its methods. Those of `Iterator` have too common names.
    if (isNewer(object.__compat) || name === "Iterator") continue
    for (const [member, { __compat }] of Object.entries(membersOf(object))) {
      if (!/prototype/.test(`${__compat?.spec_url}`)) continue
      const methods = isNewer(__compat) ? newerMethods : olderMethods
      methods.add(member)
    }
  }
  return (code: string): string[] => {
    const found = new Set<string>()
    for (const [, object = "", name = ""] of code.matchAll(/(?<![\w$.])([A-Z]\w+)\.(\w+)/g)) {
      const members = membersOf(objects[object])
      const member = members[`${name}_static`] ?? members[name]
      if (isNewer(member?.__compat)) found.add(`${object}.${name}`)
    }
    for (const [, name = ""] of code.matchAll(/\bnew ([A-Z]\w+)\b/g)) {
      if (isNewer(objects[name]?.__compat) && !declares(code, name)) found.add(`new ${name}`)
    }
    for (const [, name = ""] of code.matchAll(/\.(\w+)\(/g)) {
      if (newerMethods.has(name) && !olderMethods.has(name)) found.add(`.${name}()`)
    }
    return [...found]
  }
}

/** The shortened names of the client's own classes can be those of browser functions. */
const declares = (code: string, name: string): boolean =>
  new RegExp(`\\b(?:class|function|as) ${name}\\b|[\\s,;]${name}=`).test(code)

const membersOf = (object: Identifier = {}) =>
  object as Record<string, { __compat?: CompatStatement }>

const isNewer = (compatibility: CompatStatement | undefined): boolean =>
  Object.entries(OLDEST).some(([browser, oldest]) => {
    const support = compatibility?.support[browser as keyof typeof OLDEST]
    return support !== undefined && ![support].flat().some((one) => isIn(one, oldest))
  })

const isIn = (support: SimpleSupportStatement, version: number) => {
  const { version_added: added, flags, prefix, alternative_name: alias } = support
  if (flags || prefix || alias || typeof added !== "string") return false
  return Number.parseFloat(added.replace("≤", "")) <= version
}
