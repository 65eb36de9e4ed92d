/*
 * Describes one room category, of which just `name` is required, and the received list that
 * replies are cast with.
 */
import { string } from "yup"
import { record } from "./caster"
import { receivedList } from "./receivedList"

/** A category for discovering rooms. */
export const RoomCategoryServerJSONSchema = record({
  id: string(),
  parentId: string(),
  name: string().required(),
  description: string(),
})

export const RoomCategoryJSONSchema = receivedList(RoomCategoryServerJSONSchema)
