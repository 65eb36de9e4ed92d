import type { User } from "@/data/protocol"

/** The screen that follows a sign-in. Users without a name choose one first. */
export const getSettingRoute = async (viewer: Pick<User, "name">) =>
  viewer.name ? "General" : "SettingsViewerProfile"
