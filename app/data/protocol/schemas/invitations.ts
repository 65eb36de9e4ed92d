/*
 * Casts invitations to a room, single or in a list, so that their main values can be read without
 * going into nested objects. `sender`, `topic` and `room` are cast as objects, and refs repeat
 * values from them at the top level, for example `room.id` as `roomId`. The fields and renames are
 * exported separately, because the content of invitation messages is built from them too.
 */
import { boolean, ref, string } from "yup"
import { isPrivateOrDirectRoom, RoomType, roomOpeningType } from "@/foundation"
import { chosenBy, memberOf, record } from "./caster"
import { receivedList } from "./receivedList"
import { ChosenNameJSONSchema, IdJsonSchema } from "./shared"

/**
 * Private and direct rooms use this for both name and image, so either can be null and the image
 * needn't be a URL.
 */
const text = string().nullable()
const name = ChosenNameJSONSchema.required()
const image = string().url().nullable()

/**
 * The refs are paths into `sender`, `topic` and `room`. If a key in one of these is renamed, its
 * path has to change as well. Without a topic, `topicId` and `topicName` are undefined.
 */
export const invitationFields = {
  id: IdJsonSchema,
  sender: record({ id: IdJsonSchema }),
  topic: record({ id: IdJsonSchema, name }).optional().default(undefined),
  room: record(
    {
      id: IdJsonSchema,
      type: memberOf(RoomType).required(),
      creatorId: IdJsonSchema,
      name: chosenBy(["type"], (type?: RoomType) => (isPrivateOrDirectRoom(type) ? text : name)),
      image: chosenBy(["type"], (type?: RoomType) => (isPrivateOrDirectRoom(type) ? text : image)),
      opened: memberOf(roomOpeningType).required(),
      isOfficial: boolean().default(false),
    },
    { avatar: "image", isOpen: "opened" },
  ).required(),
  roomId: ref<string>("room.id"),
  creatorId: ref<string>("sender.id"),
  type: ref<RoomType>("room.type"),
  name: ref<string | null | undefined>("room.name"),
  image: ref<string | null | undefined>("room.image"),
  opened: ref<boolean>("room.opened"),
  isOfficial: ref<boolean>("room.isOfficial"),
  topicId: ref<string | undefined>("topic.id"),
  topicName: ref<string | undefined>("topic.name"),
}

export const invitationRenames = { inviteId: "id" }

export const InvitationDatabaseJSONSchema = record(invitationFields, invitationRenames)
export const InvitationsDatabaseJSONSchema = receivedList(InvitationDatabaseJSONSchema)

/** The phone numbers and user names that were invited to a room. */
export const InvitedUsersDatabaseJSONSchema = receivedList(
  record({ recipient: string().required() }, { authOrigin: "recipient" }),
)
