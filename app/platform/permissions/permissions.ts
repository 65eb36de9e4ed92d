import { checkContactsPermission, requestContactsPermission } from "@/platform/contacts"
import { checkMicrophone, requestMicrophone } from "./microphone"

export type DevicePermission = "photos" | "contacts" | "microphone"

/** "denied" can still be asked for, "blocked" only be changed in the browser's settings. */
export type PermissionStatus = "granted" | "denied" | "blocked" | "unavailable"

export const checkPermission = (permission: DevicePermission): Promise<PermissionStatus> =>
  requests[permission].check()

/** Asks the user; to be called soon after a tap, or the browser may refuse unasked. */
export const requestPermission = (permission: DevicePermission): Promise<PermissionStatus> =>
  requests[permission].request()

const granted = async () => "granted" as const

const requests: Record<
  DevicePermission,
  { check: () => Promise<PermissionStatus>; request: () => Promise<PermissionStatus> }
> = {
  // A page never sees the library: the user picks each picture, and saves each one, in a dialog of
  // the browser. That tap is the permission.
  photos: { check: granted, request: granted },
  contacts: { check: checkContactsPermission, request: requestContactsPermission },
  microphone: { check: checkMicrophone, request: requestMicrophone },
}
