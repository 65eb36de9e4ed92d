import type { User } from "@/data/protocol"
import { Api } from "@/data/services"
import { DistributeType, distribute, failureAlert, getUserTitle } from "@/foundation"

/** Shares a link that opens a direct chat with the viewer. */
export const shareOwnLink = async (viewer: User): Promise<void> => {
  // Prefer the stored link: some browsers open the share sheet only during a user gesture, which
  // doesn't last until the server answers.
  const link = viewer.link || (await fetchLink(viewer).catch(failureAlert))
  if (!link) return
  await distribute(DistributeType.SHARE, {
    message: "directShareMessage",
    params: { userName: viewer.name ?? "", link, title: getUserTitle(viewer) },
  })
}

const fetchLink = async ({ id }: User): Promise<string> =>
  (await Api.getInstance().getDirectDeepLink({ userId: id })).data
