import { pageOrigin } from "@/platform/device"
import { showAlert } from "@/platform/dialogs"
import { checkPermission, type DevicePermission, requestPermission } from "@/platform/permissions"
import { common } from "../texts/common"
import { messages } from "../texts/permissions"

export const PermissionType = {
  PHOTOS: "PHOTOS",
  CONTACTS: "CONTACTS",
  MICROPHONE: "MICROPHONE",
  /** Asked for elsewhere: never granted here. */
  NOTIFICATIONS: "NOTIFICATIONS",
} as const

export type PermissionType = (typeof PermissionType)[keyof typeof PermissionType]

/** Whether the client may use what the device keeps private. */
export const Permission = {
  /**
   * Asks the user where that is still possible, so call it in answer to a tap. Where the user has
   * refused for good, it tells how to change that, unless `silent`.
   */
  async check(type: PermissionType, silent = false): Promise<boolean> {
    const permission = Permission.getPlatformPermissionType(type)
    if (!permission) return false
    const status = await checkPermission(permission)
    if (status === "denied") return (await requestPermission(permission)) === "granted"
    // Contacts are read on many occasions; without them their list is simply empty.
    if (status === "blocked" && !silent && type !== "CONTACTS") return Permission.showAlert(type)
    return status === "granted"
  },

  /** Never asks. */
  async isGranted(type: PermissionType): Promise<boolean> {
    const permission = Permission.getPlatformPermissionType(type)
    return permission !== undefined && (await checkPermission(permission)) === "granted"
  },

  getPlatformPermissionType: (type: PermissionType): DevicePermission | undefined =>
    platformPermissions[type],

  /** No page can open the browser's settings: the alert names the entry to look for there. */
  showAlert(type: PermissionType): false {
    const place = `${messages.settings()} › ${new URL(pageOrigin).host}`
    showAlert({
      title: messages.title(type),
      message: `${explanation(type)}\n\n${place}`,
      buttons: [{ label: common.ok(), role: "cancel" }],
    })
    return false
  },
}

const platformPermissions: Record<PermissionType, DevicePermission | undefined> = {
  PHOTOS: "photos",
  CONTACTS: "contacts",
  MICROPHONE: "microphone",
  NOTIFICATIONS: undefined,
}

const explanation = (type: PermissionType): string => {
  if (type === "PHOTOS") return messages.textPhoto()
  if (type === "MICROPHONE") return messages.textMicrophone()
  return messages.text(type)
}
