import { pageOrigin } from "@/platform/device"
import { showAlert } from "@/platform/dialogs"
import { checkPermission, type DevicePermission, requestPermission } from "@/platform/permissions"
import { common } from "../texts/common"
import { permissions as texts } from "../texts/permissions"

export const PermissionType = {
  PHOTOS: "PHOTOS",
  CONTACTS: "CONTACTS",
  MICROPHONE: "MICROPHONE",
  /** Requested by the QR code scanner itself, so it is never granted here. */
  CAMERA: "CAMERA",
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

  /** How to allow what the user has refused. Pages can't open the browser's settings. */
  explain: (type: PermissionType): string =>
    `${explanation(type)}\n\n${texts.settings()} › ${new URL(pageOrigin).host}`,

  showAlert(type: PermissionType): false {
    showAlert({
      title: texts.title(type),
      message: Permission.explain(type),
      buttons: [{ label: common.ok(), role: "cancel" }],
    })
    return false
  },
}

const platformPermissions: Record<PermissionType, DevicePermission | undefined> = {
  PHOTOS: "photos",
  CONTACTS: "contacts",
  MICROPHONE: "microphone",
  CAMERA: undefined,
  NOTIFICATIONS: undefined,
}

const explanation = (type: PermissionType): string => {
  if (type === "PHOTOS") return texts.textPhoto()
  if (type === "MICROPHONE") return texts.textMicrophone()
  if (type === "CAMERA") return texts.textCamera()
  return texts.text(type)
}
