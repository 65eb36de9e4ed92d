import { isYulp, UserType } from "@/foundation"
import { messages } from "./messages"

export const tabs = [
  { key: "Rooms", icon: "my-groups", title: messages.roomsHeadline },
  { key: "Discovery", icon: "compass", title: messages.discoveryHeadline },
  { key: "Earnings", icon: "earnings", title: messages.earningsHeadline },
  { key: "Settings", icon: "settings", title: messages.settingsHeadline },
] as const

export type Tab = (typeof tabs)[number]
export type TabKey = Tab["key"]

/** In the medical edition, only doctors have earnings. */
export const getVisibleTabs = (viewerType?: UserType, isMedical = isYulp): readonly Tab[] =>
  isMedical && viewerType !== UserType.DOCTOR ? tabs.filter(({ key }) => key !== "Earnings") : tabs
