/*
 * Builds a text message from the patient's full name and lets the viewer choose its topics like
 * those of a stored message.
 */
import { useCallback, useMemo } from "react"
import { useData, useGetRooms, useHasSynced } from "@/data/hooks"
import type { Api } from "@/data/services"
import { getFullNamePatient, MessageType } from "@/foundation"
import { useRouteParameters } from "@/platform/navigation"
import type { Forwarded } from "./deliver"
import { ForwardFrame } from "./ForwardFrame"
import { ForwardMessage } from "./ForwardMessage"

/** Sends a mention of a patient. */
export const RoomForwardPatientScreen = () => {
  const { patientId } = useRouteParameters("RoomForwardPatient")
  const { data: patient } = useData(
    useCallback((api: Api) => api.getPatient(patientId), [patientId]),
  )
  const hasSynced = useHasSynced()
  const { data: rooms } = useGetRooms({})
  const mention = patient && getFullNamePatient(patient)
  const messages = useMemo(
    (): Forwarded[] => [{ type: MessageType.TEXT, content: { message: mention } }],
    [mention],
  )
  // `ForwardMessage` chooses its expanded room in its first render, so it is mounted only once the
  // rooms are there. An empty name also keeps the loader.
  if (!hasSynced || !mention || !rooms) return <ForwardFrame />
  return <ForwardMessage messages={messages} rooms={rooms} />
}
