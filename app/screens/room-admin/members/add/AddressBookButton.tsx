/*
 * Checks the permission for contacts and renders a button only while the answer is "denied".
 * Pressing it syncs the contacts and then changes `askedAt`, the dependency that makes the check
 * run again, so the button disappears once access is granted.
 */
import { useState } from "react"
import { useApi } from "@/data/hooks"
import { checkPermission } from "@/platform/permissions"
import { Button, Icon } from "@/ui"
import { useAsync } from "@/ui/hooks"
import { texts } from "../texts"

/** Lets the user share contacts of the device. Browsers only ask for them after a press. */
export const AddressBookButton = () => {
  const [askedAt, setAskedAt] = useState(0)
  const [status] = useAsync(() => checkPermission("contacts"), [askedAt])
  const syncUsersAndContacts = useApi("syncUsersAndContacts")
  if (status !== "denied") return null
  const ask = async () => {
    await syncUsersAndContacts()
    setAskedAt(Date.now())
  }
  return (
    <Button
      type="clear"
      color="primary"
      icon={<Icon name="people-plus-filled" size={18} color="$primaryColor" />}
      title={texts.addressBook()}
      onPress={ask}
    />
  )
}
