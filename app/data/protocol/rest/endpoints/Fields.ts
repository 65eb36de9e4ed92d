/** A record whose named fields go into the path. The service or the body's schema minds the rest. */
// biome-ignore lint/suspicious/noExplicitAny: only so are records of every class accepted
export type Fields<InPath extends string = never> = Record<InPath, string> & Record<string, any>
