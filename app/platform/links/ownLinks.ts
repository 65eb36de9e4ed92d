type Opener = (link: string) => boolean

const openers = new Set<Opener>()

/** Links with the client's own URL scheme. Browsers can't open them, so the router does. */
export const ownLinks = {
  /** Opens the link. Returns false if it doesn't refer to a screen. */
  open: (link: string): boolean => [...openers].filter((opener) => opener(link)).length > 0,

  /** Registers a function that opens these links, until the returned function is called. */
  follow: (opener: Opener): (() => void) => {
    openers.add(opener)
    return () => void openers.delete(opener)
  },
}
