import { Api } from "@/data/services"
import { getUniqueDeviceId, isIOS } from "@/platform/device"

/** Has the service send a code to the phone number, by SMS. */
export const requestCode = async (recipient: string): Promise<void> => {
  await Api.getInstance().call.createAccount({
    recipient,
    client: isIOS ? "IOS" : "ANDROID",
    transport: "SMS",
    uniqueDeviceId: await getUniqueDeviceId(),
  })
}
