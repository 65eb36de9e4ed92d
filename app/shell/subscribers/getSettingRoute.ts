import type { User } from "@/data/protocol"

/** The first screen of who has no name yet. */
export const initialRouteName = "SettingsViewerProfile"

/** The screen that follows a sign-in. */
export const getSettingRoute = async (viewer: Pick<User, "name">) =>
  viewer.name ? "General" : initialRouteName
