/*
 * Defines the home tabs in their order and filters them by the viewer's type. In the medical
 * edition, a viewer whose type is still undefined gets no Earnings tab either.
 */
import { isYulp, UserType } from "@/foundation"
import { texts } from "./texts"

/**
 * The const assertion keeps each key as a literal, so TabKey is a union of these names and not
 * just string.
 */
export const tabs = [
  { key: "Rooms", icon: "my-groups", title: texts.roomsHeadline },
  { key: "Discovery", icon: "compass", title: texts.discoveryHeadline },
  { key: "Earnings", icon: "earnings", title: texts.earningsHeadline },
  { key: "Settings", icon: "settings", title: texts.settingsHeadline },
] as const

export type Tab = (typeof tabs)[number]
export type TabKey = Tab["key"]

/** In the medical edition, only doctors have earnings. */
export const getVisibleTabs = (viewerType?: UserType, isMedical = isYulp): readonly Tab[] =>
  isMedical && viewerType !== UserType.DOCTOR ? tabs.filter(({ key }) => key !== "Earnings") : tabs
