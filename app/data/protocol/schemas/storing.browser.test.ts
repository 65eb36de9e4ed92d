/*
 * Checks in a real database that records can be stored after their cast, so that schemas and
 * database classes fit together. The table `kinds` pairs a class with its schema, a minimal valid
 * record and the fields that may cause a refusal. The first test sets the other fields to null,
 * the second puts wrong values into one field at a time. Both go through `store`, and they share
 * one database.
 */
import { expect, test } from "vitest"
import type { ISchema, ObjectSchema } from "yup"
import { openDatabase, type RecordClass } from "@/platform/database"
import { databaseSchema, recordClasses } from "../database/databaseSchema"
import {
  AppointmentDatabaseJSONSchema,
  cast,
  InvitationDatabaseJSONSchema,
  MessageDatabaseJSONSchema,
  PatientDatabaseJSONSchema,
  ProductDatabaseJSONSchema,
  ReactionDatabaseJSONSchema,
  RoomDatabaseJSONSchema,
  TopicDatabaseJSONSchema,
  UserDatabaseJSONSchema,
} from "."

const time = "2020-01-01T00:00:00.000Z"
const entity = { id: 1, created: time, modified: time, creatorId: 2 }
const message = { ...entity, uuid: "u", roomId: 3, type: "TEXT", paymentRule: "FREE" }
const text = { ...message, content: { message: "Hello" } }

/**
 * Opened once, before the tests are registered. Records therefore outlive a test unless they are
 * deleted.
 */
const database = await openDatabase({
  name: "casts",
  key: new Uint8Array(64),
  classes: databaseSchema,
  version: 1,
})

type Kind = [
  type: RecordClass,
  schema: ISchema<object>,
  /** The values without which the record can't be stored. */
  needed: object,
  /** Without its id and these fields, a record would make no sense. */
  strict: string,
]

const { Appointment, Invitation, Message, Patient } = recordClasses
const { Product, Reaction, Room, Topic, User } = recordClasses

const kinds: Kind[] = [
  [
    Message,
    MessageDatabaseJSONSchema,
    text,
    "content created creatorId modified paymentRule roomId state type uuid",
  ],
  [
    Room,
    RoomDatabaseJSONSchema,
    { ...entity, lastMessage: text },
    "admins created creatorId membersCount modified opened type",
  ],
  [
    Topic,
    TopicDatabaseJSONSchema,
    { ...entity, roomId: 3, name: "t", type: "STANDARD" },
    "created creatorId modified name roomId state type",
  ],
  [
    User,
    UserDatabaseJSONSchema,
    { ...entity, type: "USER", recipient: "+1" },
    "created isFavorite modified recipient state type",
  ],
  [
    Reaction,
    ReactionDatabaseJSONSchema,
    { id: 1, messageUUID: "u", content: "x" },
    "content count messageUUID",
  ],
  [
    Appointment,
    AppointmentDatabaseJSONSchema,
    { ...entity, ownerId: 2, roomId: 3, title: "t", details: "d", appointmentDate: time },
    "appointmentDate creatorId details ownerId roomId state title",
  ],
  [
    Product,
    ProductDatabaseJSONSchema,
    { id: 1, roomId: 3, ownerId: 2, name: "n", description: "d", created: time, price: 5 },
    "created description name ownerId price roomId type",
  ],
  [
    Invitation,
    InvitationDatabaseJSONSchema,
    { id: 1, sender: { id: 2 }, room: { id: 3, type: "GROUP", name: "n" } },
    "room sender",
  ],
  [
    Patient,
    PatientDatabaseJSONSchema,
    {
      id: 1,
      phone: "+1",
      firstName: "a",
      lastName: "b",
      insuranceName: "c",
      birthDate: time,
      roomId: 3,
    },
    "birthDate firstName insuranceName lastName phone roomId state",
  ],
]

/**
 * The room id comes before the record, so it is a fallback for casts that give none, and a
 * record's own room id wins.
 */
const store = (type: RecordClass, schema: ISchema<object>, given: object) => {
  const record = cast(schema, given, { dropUndeclared: true })
  return database.write(() => database.save(type, { roomId: "3", ...record })).toJSON()
}

/**
 * `resolve` picks the schema that applies to this value, because the fields can depend on it, for
 * example on the type of a message.
 */
const fieldsOf = (schema: ISchema<object>, value: object) =>
  Object.keys((schema.resolve({ value }) as unknown as ObjectSchema<object>).fields)

test.each(kinds)("%o with null in all optional fields can be stored", (type, schema, needed) => {
  const nulls = fieldsOf(schema, needed).map((field) => [field, null])
  // `needed` is spread last so that its values replace the nulls.
  const given = { ...Object.fromEntries(nulls), ...needed }
  expect(store(type, schema, given)).toMatchObject({ id: "1" })
})

/** Values of the wrong kind for most fields. `JSON.parse` returns all of them. */
const WRONG = [
  {},
  [{}],
  { toString: 1, length: 2 },
  "?",
  Number.POSITIVE_INFINITY,
  JSON.parse("[".repeat(20_000) + "]".repeat(20_000)),
]

test.each(kinds)("%o is only refused because of certain fields", (type, schema, needed, strict) => {
  const others = fieldsOf(schema, needed).filter((field) => field !== "id")
  const refused = others.filter((field) =>
    WRONG.some((value) => {
      // The records share the id 1. Without this, an earlier record could influence whether the
      // next one is accepted.
      database.write(() => database.deleteAll())
      try {
        store(type, schema, { ...needed, [field]: value })
        return false
      } catch {
        // An error of the cast and one of the database both count as a refusal.
        return true
      }
    }),
  )
  // Fails in both directions: if a further field can block a record, and if a listed one no longer
  // does. The names in `strict` must be in alphabetical order to match.
  expect(refused.sort().join(" ")).toBe(strict)
})
