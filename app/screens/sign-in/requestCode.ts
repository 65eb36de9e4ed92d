import { Api } from "@/data/services"
import { getUniqueDeviceId, isIOS } from "@/platform/device"

/** Requests a code by SMS for the phone number. */
export const requestCode = async (recipient: string): Promise<void> => {
  await Api.getInstance().call.createAccount({
    recipient,
    client: isIOS ? "IOS" : "ANDROID",
    transport: "SMS",
    uniqueDeviceId: await getUniqueDeviceId(),
  })
}
