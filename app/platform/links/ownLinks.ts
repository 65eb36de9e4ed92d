type Opener = (link: string) => boolean

const openers = new Set<Opener>()

/** Links of the client's own scheme. No browser can open them, so its router does. */
export const ownLinks = {
  /** Says whether the link leads to a place in the client. */
  open: (link: string): boolean => [...openers].filter((opener) => opener(link)).length > 0,

  /** `opener` goes to the place, until the returned function is called. */
  follow: (opener: Opener): (() => void) => {
    openers.add(opener)
    return () => void openers.delete(opener)
  },
}
