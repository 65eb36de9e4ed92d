import { expect, test } from "vitest"
import type { ObjectSchema } from "yup"
import { openDatabase, type RecordClass } from "@/platform/database"
import { databaseSchema, recordClasses } from "../database/databaseSchema"
import {
  AppointmentDatabaseJSONSchema,
  cast,
  MessageDatabaseJSONSchema,
  ReactionDatabaseJSONSchema,
  RoomDatabaseJSONSchema,
  TopicDatabaseJSONSchema,
  UserDatabaseJSONSchema,
} from "."

const { Appointment, Message, Reaction, Room, Topic, User } = recordClasses

const time = "2020-01-01T00:00:00.000Z"
const entity = { id: 1, created: time, modified: time, creatorId: 2 }
const message = { ...entity, uuid: "u", roomId: 3, type: "TEXT", paymentRule: "FREE" }

const database = await openDatabase({
  name: "casts",
  key: new Uint8Array(64),
  classes: databaseSchema,
  version: 1,
})

/** The required fields. All other fields are set to null. */
test.each<[string, RecordClass, ObjectSchema<object>, object]>([
  ["message", Message, MessageDatabaseJSONSchema, message],
  ["room", Room, RoomDatabaseJSONSchema, { ...entity, lastMessage: message }],
  ["topic", Topic, TopicDatabaseJSONSchema, { ...entity, roomId: 3, name: "t", type: "STANDARD" }],
  ["user", User, UserDatabaseJSONSchema, { ...entity, type: "USER", recipient: "+1" }],
  ["reaction", Reaction, ReactionDatabaseJSONSchema, { id: 1, messageUUID: "u", content: "x" }],
  [
    "appointment",
    Appointment,
    AppointmentDatabaseJSONSchema,
    { ...entity, ownerId: 2, roomId: 3, title: "t", details: "d", appointmentDate: time },
  ],
])("a %s with null in all optional fields can be stored", (_, type, schema, given) => {
  const nulls = Object.fromEntries(Object.keys(schema.fields).map((field) => [field, null]))
  const record = cast(schema, { ...nulls, ...given }, { dropUndeclared: true })
  const stored = database.write(() => database.save(type, { roomId: "3", ...record }))
  expect(stored.toJSON()).toMatchObject({ id: "1" })
})
