import { checkContactsPermission, requestContactsPermission } from "@/platform/contacts"
import { checkMicrophone, requestMicrophone } from "./microphone"

export type DevicePermission = "photos" | "contacts" | "microphone"

/** "denied": the user can still be asked. "blocked": only the browser's settings can change it. */
export type PermissionStatus = "granted" | "denied" | "blocked" | "unavailable"

export const checkPermission = (permission: DevicePermission): Promise<PermissionStatus> =>
  requests[permission].check()

/** Asks the user. Call it soon after a tap, or the browser may refuse without asking. */
export const requestPermission = (permission: DevicePermission): Promise<PermissionStatus> =>
  requests[permission].request()

const granted = async () => "granted" as const

const requests: Record<
  DevicePermission,
  { check: () => Promise<PermissionStatus>; request: () => Promise<PermissionStatus> }
> = {
  // Pages have no access to the photo library: the user picks and saves each picture in a dialog of
  // the browser. That tap is the permission.
  photos: { check: granted, request: granted },
  contacts: { check: checkContactsPermission, request: requestContactsPermission },
  microphone: { check: checkMicrophone, request: requestMicrophone },
}
