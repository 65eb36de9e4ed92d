import type { User } from "@/data/protocol"
import { Api } from "@/data/services"
import { DistributeType, distribute, getUserTitle, noop } from "@/foundation"

/** Invites somebody to a private conversation with the viewer. */
export const shareOwnLink = async (viewer: User): Promise<void> => {
  // A stored link is shared right in the tap: some browsers open their sheet only then.
  const link = viewer.link || (await fetchLink(viewer).catch(noop))
  if (!link) return
  await distribute(DistributeType.SHARE, {
    message: "directShareMessage",
    params: { userName: viewer.name ?? "", link, title: getUserTitle(viewer) },
  })
}

const fetchLink = async ({ id }: User): Promise<string> =>
  (await Api.getInstance().getDirectDeepLink({ userId: id })).data
