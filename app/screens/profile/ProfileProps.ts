import type { User } from "@/data/protocol"
import type { Banner } from "@/ui"

export type ProfileProps = {
  /** The screen passes a new object after every change. */
  user: User
  /** The profile belongs to the viewer, who can edit it. */
  isOwn: boolean
}

/** For sections that report the result of an action in the banner. */
export type ReportingProfileProps = ProfileProps & { showBanner: (banner: Banner) => void }
