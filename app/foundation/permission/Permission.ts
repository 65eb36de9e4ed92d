import { pageOrigin } from "@/platform/device"
import { showAlert } from "@/platform/dialogs"
import { checkPermission, type DevicePermission, requestPermission } from "@/platform/permissions"
import { common } from "../texts/common"
import { messages } from "../texts/permissions"

export const PermissionType = {
  PHOTOS: "PHOTOS",
  CONTACTS: "CONTACTS",
  MICROPHONE: "MICROPHONE",
  /** Requested elsewhere, so it is never granted here. */
  NOTIFICATIONS: "NOTIFICATIONS",
} as const

export type PermissionType = (typeof PermissionType)[keyof typeof PermissionType]

/** Checks and requests permissions of the device. */
export const Permission = {
  /**
   * Asks the user if that is still possible, so call it directly in a tap. If the user has refused
   * for good, an alert explains how to change that, unless `silent` is set.
   */
  async check(type: PermissionType, silent = false): Promise<boolean> {
    const permission = Permission.getPlatformPermissionType(type)
    if (!permission) return false
    const status = await checkPermission(permission)
    if (status === "denied") return (await requestPermission(permission)) === "granted"
    // No alert for contacts: they are read on many occasions, and without permission the list is
    // just empty.
    if (status === "blocked" && !silent && type !== "CONTACTS") return Permission.showAlert(type)
    return status === "granted"
  },

  /** Checks the permission without asking the user. */
  async isGranted(type: PermissionType): Promise<boolean> {
    const permission = Permission.getPlatformPermissionType(type)
    return permission !== undefined && (await checkPermission(permission)) === "granted"
  },

  getPlatformPermissionType: (type: PermissionType): DevicePermission | undefined =>
    platformPermissions[type],

  /** Pages can't open the browser's settings, so the alert names the entry to look for. */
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
