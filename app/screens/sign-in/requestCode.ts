import { Api } from "@/data/services"
import { isIOS, readUniqueDeviceId } from "@/platform/device"

/** Requests a code by SMS for the phone number. */
export const requestCode = async (recipient: string): Promise<void> => {
  await Api.getInstance().call.createAccount({
    recipient,
    client: isIOS ? "IOS" : "ANDROID",
    transport: "SMS",
    uniqueDeviceId: await readUniqueDeviceId(),
  })
}
