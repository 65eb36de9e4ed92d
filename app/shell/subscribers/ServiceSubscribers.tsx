/*
 * Mounts the subscribers that don't depend on the screens, and tells the parent through
 * onMaintenance whether the current error is the maintenance status.
 */
import { useEffect } from "react"
import { useErrorHandling } from "@/data/hooks"
import { STATUS_MAINTENANCE } from "@/foundation"
import { PaymentSubscribe } from "./PaymentSubscribe"
import { SessionSubscribe } from "./SessionSubscribe"
import { StorageSubscribe } from "./StorageSubscribe"
import { UpdateSubscribe } from "./UpdateSubscribe"

/** The subscribers that also work after the screens have crashed. */
export const ServiceSubscribers = ({ onMaintenance }: ServiceSubscribersProps) => {
  // Without an error this is Number(undefined), which is NaN and equals nothing, so the result is
  // false.
  const isInMaintenance = Number(useErrorHandling()?.code) === STATUS_MAINTENANCE
  useEffect(() => onMaintenance(isInMaintenance), [isInMaintenance, onMaintenance])
  return (
    <>
      <SessionSubscribe />
      <StorageSubscribe />
      <PaymentSubscribe />
      <UpdateSubscribe />
    </>
  )
}

type ServiceSubscribersProps = { onMaintenance: (isInMaintenance: boolean) => void }
